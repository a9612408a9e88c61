import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { publicIdentityValue } from '@/core/utils/publicIdentity'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { copyId } from '@/shared/utils/copyId'

/** Copies the link by which new people come to the user, if there is one. */
export function useInviteFriends(): () => Promise<void> {
  const container = useContainer()
  return async () => {
    const code = publicIdentityValue(container.read(authServiceProvider).user?.username)
    if (!code) return AppSnackBar.show(localized(texts.noUsername))
    // Safari lets a page copy only in the tap itself: what is known already is not asked for.
    const settings =
      container.read(systemSettingsProvider).value ??
      (await container.read(systemSettingsServiceProvider).getSettings())
    const link = settings.buildInviteLink(code)
    if (link) await copyId(link, text('link_copied'))
    else AppSnackBar.show(localized(texts.noPage))
  }
}

const texts = {
  noUsername: {
    zhCN: '请先设置用户名',
    zhTW: '請先設定使用者名稱',
    en: 'Set a username first.',
  },
  noPage: {
    zhCN: '请先在后台配置邀请注册链接域名',
    zhTW: '請先在後台配置邀請註冊連結網域',
    en: 'Configure the invite registration domain in the admin panel first',
  },
} satisfies Record<string, Texts>
