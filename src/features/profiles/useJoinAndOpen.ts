import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { openConversation } from '@/shared/navigation/openConversation'
import { useOpenCheck } from '@/shared/router/page'

type Look = Pick<ChatItem, 'id' | 'name' | 'type' | 'avatar'>

/** Makes the user a member and opens the conversation, or has them wait for those who run it. */
export function useJoinAndOpen(chat: Look, waiting: string) {
  const container = useContainer()
  const isOpen = useOpenCheck()
  const [isJoining, setJoining] = useState(false)
  const join = async () => {
    setJoining(true)
    const result = await container.notifier(chatListProvider).joinChatFromServer(chat.id)
    container.invalidate(chatDetailProvider(chat.id))
    if (!isOpen()) return
    setJoining(false)
    if (!result.success) AppSnackBar.show(result.error ?? '')
    else if (result.requiresApproval) AppSnackBar.show(result.message || waiting)
    else openConversation(container, chat)
  }
  return { isJoining, join }
}
