import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { friendshipProvider } from '@/domain/contacts/friendshipProvider'
import { friendVerification } from './friendVerification'

interface Person {
  readonly id: string
  readonly name: string
  /** The group in which the user has met them. */
  readonly sourceGroupId?: string
}

/**
 * Lets the user introduce themselves to somebody, asks that person to become a contact, and tells how
 * it went. `friendshipProvider` says who is being asked.
 */
export async function askForFriendship(
  container: Container,
  { id: userId, name, sourceGroupId }: Person,
): Promise<void> {
  const friendships = container.notifier(friendshipProvider)
  const message = await friendVerification()
  if (message === undefined || !friendships.mounted) return
  GlobalHaptics.medium()
  const reception = await friendships.ask({ userId, message, sourceGroupId })
  if (!reception) return
  if (reception === 'sent') AppSnackBar.success(localized(texts.sent))
  else if (reception === 'known') AppSnackBar.success(fill(localized(texts.known), { name }))
  else AppSnackBar.error(localizeServerMessage(reception.refusal, texts.failed))
}

const texts = {
  sent: { zhCN: '好友申请已发送', zhTW: '好友申請已送出', en: 'Friend request sent' },
  known: {
    zhCN: '{name} 已在联系人中',
    zhTW: '{name} 已在聯絡人中',
    en: '{name} is already in your contacts',
  },
  failed: {
    zhCN: '添加失败，请重试',
    zhTW: '添加失敗，請重試',
    en: 'Failed to add contact. Please try again.',
  },
} satisfies Record<string, Texts>
