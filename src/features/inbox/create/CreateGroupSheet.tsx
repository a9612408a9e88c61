import { useLanguage } from '../../../core/i18n/languageProvider'
import { localized } from '../../../core/i18n/localized'
import { LoadingState } from '../../../shared/widgets/MobileStatusView'
import { Page } from '../../../shared/widgets/Page'

export function CreateGroupSheet(_: { initialMemberUuid?: string }) {
  useLanguage()
  return (
    <Page title={localized({ zhCN: '创建群聊', zhTW: '建立群聊', en: 'Create group' })}>
      <LoadingState />
    </Page>
  )
}
