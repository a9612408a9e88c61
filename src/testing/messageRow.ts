import type { MessageItem } from '@/domain/messages/MessageItem'

/** A row of a message list: confirmed with a `seq`, an own one that is still being sent without. */
export function messageRow(given: Partial<MessageItem> = {}): MessageItem {
  const seq = given.seq ?? 0
  return {
    id: `m${seq}`,
    chatId: 'chat',
    senderId: seq > 0 ? 'ben' : 'ann',
    senderName: '',
    type: 'text',
    content: '',
    isMe: seq <= 0,
    status: seq > 0 ? 'sent' : 'sending',
    isRead: false,
    createdAt: new Date(Date.UTC(2026, 0, 1, 0, seq)),
    isEdited: false,
    isDeleted: false,
    burnAfterRead: false,
    burnAfterSeconds: 0,
    burnLocked: false,
    seq,
    reactions: [],
    ...given,
  }
}
