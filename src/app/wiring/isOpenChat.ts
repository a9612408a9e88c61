import type { Container } from '@/core/container/Container'
import { chatListProvider } from '@/domain/chats/chatListProvider'

/** Whether this conversation is on screen. */
export function isOpenChat(container: Container, chatId: string | undefined): boolean {
  return !!chatId && container.notifier(chatListProvider).activeChatId === chatId
}
