import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { useRouter } from '@/shared/router/appRouterProvider'
import { Button } from '@/shared/widgets/Button'
import { MobileStatusView } from '@/shared/widgets/MobileStatusView'
import LinkOffIcon from '~icons/ic/round-link-off'

/** Stands at a location that leads nowhere. */
export function UnknownPage() {
  useLanguage()
  const router = useRouter()
  const home = (
    <Button look="outlined" onClick={() => router.go('/home')}>
      {localized(backHome)}
    </Button>
  )
  return <MobileStatusView icon={<LinkOffIcon />} title={localized(notFound)} action={home} />
}

const notFound = { zhCN: '页面不存在', zhTW: '頁面不存在', en: 'Page not found' }
const backHome = { zhCN: '返回首页', zhTW: '返回首頁', en: 'Back to home' }
