import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { forwardChatName } from '@/features/forwarding/forwardChatName'
import { pickForwardTarget } from '@/features/forwarding/pickForwardTarget'
import { topToastsProvider } from '../banners/topToastsProvider'
import { conversationProvider } from '../conversationProvider'

/**
 * Asks for a conversation and sends the messages there, in this order, also when the user leaves
 * meanwhile. False when they chose none.
 */
export async function forwardMessages(
  container: Container,
  chatId: string,
  messages: readonly MessageItem[],
): Promise<boolean> {
  const guard = container.notifier(conversationProvider(chatId)).captureChat()
  const count = messages.length
  const target = await pickForwardTarget({
    title: count === 1 ? text('forward_to') : fill(localized(forwardMany), { count }),
    except: chatId,
    contents: messages,
  })
  if (!target || guard.stale) return false
  GlobalHaptics.medium()
  const ids = messages.map(({ id }) => id)
  const name = forwardChatName(target)
  void container
    .notifier(messageListProvider(chatId))
    .forwardMessages(ids, target.id)
    .then((outcomes) => {
      if (guard.stale) return
      if (outcomes.includes('waits')) return AppSnackBar.info(text('sends_when_online'))
      const arrived = outcomes.filter((outcome) => outcome === 'sent').length
      if (arrived === 0) return AppSnackBar.error(text('forward_failed'))
      const done =
        count === 1
          ? text('forwarded_to', { name })
          : fill(localized(forwardedMany), { count: arrived, name })
      container.notifier(topToastsProvider(chatId)).show(done, 'done')
    })
  return true
}

const forwardMany = {
  zhCN: '转发 {count} 条消息到...',
  zhTW: '轉發 {count} 則訊息到...',
  en: 'Forward {count} messages to...',
}

const forwardedMany = {
  zhCN: '已转发 {count} 条消息到 {name}',
  zhTW: '已轉發 {count} 則訊息到 {name}',
  en: 'Forwarded {count} {count:message|messages} to {name}',
}
