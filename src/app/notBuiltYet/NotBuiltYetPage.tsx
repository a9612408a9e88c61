import WaitingIcon from '~icons/ic/outline-construction'
import { useLanguage } from '../../core/i18n/languageProvider'
import { localized } from '../../core/i18n/localized'
import { text } from '../../core/i18n/text'
import type { TextKey } from '../../core/i18n/texts'
import { useNavigator } from '../../core/router/page'
import type { RouteName } from '../../core/router/routeTable'
import { MobileStatusView } from '../../shared/widgets/MobileStatusView'
import { Page } from '../../shared/widgets/Page'

const titles: Partial<Record<RouteName, TextKey>> = {
  search: 'search',
  contacts: 'nav_address_book',
  contactGroups: 'groups',
  circle: 'nav_circle',
  discoverSquare: 'square',
  userProfile: 'profile',
  groupProfile: 'group_info',
  channelProfile: 'channel_info',
  profile: 'profile',
  chatSettings: 'chat_settings',
  personalization: 'personalization_settings',
  qrScanner: 'scan_function',
  myQrCode: 'my_qr_code',
  meeting: 'meeting',
  call: 'call',
}

/** Says plainly that a page is not there yet. Goes when the last location has its page. */
export function NotBuiltYetPage({ name }: { name: RouteName }) {
  useLanguage()
  const { canPop } = useNavigator()
  const title = titles[name]
  return (
    <Page title={title && text(title)} leading={canPop ? undefined : 'none'}>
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
