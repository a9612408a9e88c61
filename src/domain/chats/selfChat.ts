import { provider } from '@/core/container/provider'

// What the badges need of the chat with oneself. It has no state of its own yet: nothing is unread.

export interface SelfChatState {
  readonly unreadCount: number
}

export const selfChatProvider = provider((): SelfChatState => ({ unreadCount: 0 }))
