import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { useClose } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { Button } from '../Button'
import { DialogContent } from '../DialogContent'

/** Says that no more conversations can be pinned, and what helps. */
export function PinLimitDialog() {
  useLanguage()
  const router = useRouter()
  const close = useClose()
  const hasMembership = useWatch(systemSettingsProvider, ({ value }) => value?.showMembership)
  const openMembership = () => {
    close()
    void router.push(locationFor('membership'))
  }
  const actions = (
    <>
      <Button look="text" onClick={() => close()}>
        {localized({ zhCN: '确定', zhTW: '確定', en: 'OK' })}
      </Button>
      {hasMembership && (
        <Button onClick={openMembership}>
          {localized({ zhCN: '去开会员', zhTW: '去開會員', en: 'View membership' })}
        </Button>
      )}
    </>
  )
  const title = localized({
    zhCN: '已达会话置顶上限',
    zhTW: '已達會話置頂上限',
    en: 'Chat pin limit reached',
  })
  return (
    <DialogContent title={title} actions={actions}>
      {hasMembership
        ? localized({
            zhCN: '原有置顶不受影响。可先取消一个置顶，或开通会员享受不限量置顶。',
            zhTW: '原有置頂不受影響。可先取消一個置頂，或開通會員享受不限量置頂。',
            en: 'Your existing pins are unchanged. Unpin a chat or get a membership for unlimited pins.',
          })
        : localized({
            zhCN: '原有置顶不受影响。请先取消一个置顶，再试一次。',
            zhTW: '原有置頂不受影響。請先取消一個置頂，再試一次。',
            en: 'Your existing pins are unchanged. Unpin a chat and try again.',
          })}
    </DialogContent>
  )
}
