import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { useTopCheck } from '@/shared/router/page'
import { useConversation } from '../ConversationScope'
import { conversationProvider } from '../conversationProvider'
import { knownChatProvider } from '../knownChatProvider'

/**
 * Finds the uuid of the other person, whom sometimes only the server knows. Tells the user when that
 * fails; says nothing to one who has gone on to something else meanwhile.
 */
export function useResolvePrivatePeer(): () => Promise<string | undefined> {
  const { chatId, chatType } = useConversation()
  const container = useContainer()
  const conversation = useNotifier(conversationProvider(chatId))
  const isOnTop = useTopCheck()
  const peer = () => container.read(knownChatProvider(chatId)).peerUuid

  return async () => {
    if (chatType !== 'private') return undefined
    const known = peer()
    if (known) return known

    const guard = conversation.captureChat()
    await container.notifier(chatDetailProvider(chatId)).future.catch(() => {})
    if (guard.stale || !isOnTop()) return undefined
    const found = peer()
    if (found) return found
    container.invalidate(chatDetailProvider(chatId))
    AppSnackBar.warning(localized(notFound))
    return undefined
  }
}

const notFound = {
  zhCN: '暂时无法获取对方资料，请重试',
  zhTW: '暫時無法取得對方資料，請重試',
  en: 'Could not load this contact. Please try again.',
}
