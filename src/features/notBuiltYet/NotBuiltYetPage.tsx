import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { TextKey } from '@/core/i18n/texts'
import { useNavigator } from '@/shared/router/page'
import type { RouteName } from '@/shared/router/routeTable'
import { MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'
import WaitingIcon from '~icons/ic/outline-construction'

/** Some pages will have no location. */
type Missing = RouteName | 'favorites'

const titles: Partial<Record<Missing, TextKey | Texts>> = {
  search: 'search',
  qrScanner: 'scan_function',
  favorites: { zhCN: '收藏', zhTW: '收藏', en: 'Favorites' },
}

/** Says plainly that a page is not there yet. Goes when the last location has its page. */
export function NotBuiltYetPage({ name }: { name: Missing }) {
  useLanguage()
  const { canPop } = useNavigator()
  const title = titles[name]
  return (
    <Page
      title={typeof title === 'string' ? text(title) : title && localized(title)}
      leading={canPop ? undefined : 'none'}
    >
      <MobileStatusView
        icon={<WaitingIcon />}
        title={localized(heading)}
        message={localized(explanation)}
      />
    </Page>
  )
}

const heading = { zhCN: '这里还没有完工', zhTW: '這裡還沒有完工', en: 'Not built yet' }
const explanation = {
  zhCN: '我们还在制作这个页面，暂时无法使用。',
  zhTW: '我們還在製作這個頁面，暫時無法使用。',
  en: 'We are still working on this page. It cannot be used yet.',
}
