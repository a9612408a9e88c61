import type { Chat } from '@/domain/chatService/models/Chat'
import { ChatItem } from '../ChatItem'

/** The row with the people behind it, whom an event about a new conversation leaves out. */
export function withDetail(row: ChatItem, { memberCount, targetUserId }: Chat): ChatItem {
  return new ChatItem({
    ...row,
    memberTotal: memberCount || row.memberTotal,
    peerUuid: targetUserId ?? row.peerUuid,
  })
}
