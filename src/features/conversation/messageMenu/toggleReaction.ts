import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { publicIdentityValue } from '@/core/utils/publicIdentity'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { selfName } from '@/domain/messages/texts/messageTexts'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import type { MessagePlace } from './MessageAction'
import { conversationOf, messagesOf } from './placeParts'

/** An emoji that the user has put on the message already is taken away again. */
export async function toggleReaction(
  { id }: MessageItem,
  emoji: string,
  place: MessagePlace,
): Promise<void> {
  GlobalHaptics.light()
  const guard = conversationOf(place).captureChat()
  const messages = messagesOf(place)
  const { user } = place.container.read(authServiceProvider)
  const isMine = messages
    .row(id)
    ?.reactions.some((reaction) => reaction.userId === user?.uuid && reaction.emoji === emoji)
  const name =
    publicIdentityValue(user?.nickname) ?? publicIdentityValue(user?.username) ?? selfName()
  const isDone = isMine
    ? await messages.removeReaction(id, emoji)
    : await messages.addReaction(id, emoji, name)
  if (!isDone && !guard.stale) AppSnackBar.error(localized(failed))
}

const failed = { zhCN: '操作失败', zhTW: '操作失敗', en: 'Action failed' }
