import type { ChatItem } from '@/domain/chats/ChatItem'

interface InboxChatRow {
  readonly chat: ChatItem
}

/** What stands among the conversations without being one. The device stores these names. */
export const inboxUtilityRows = ['fileAssistant', 'bulletin'] as const

export type InboxUtilityRow = (typeof inboxUtilityRows)[number]

/** One entry of the inbox. */
export type InboxRow = InboxChatRow | InboxUtilityRow
