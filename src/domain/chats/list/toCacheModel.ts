import { ChatModel } from '@/domain/storage/models/ChatModel'
import type { ChatItem } from '../ChatItem'
import { shownTime } from '../shownTime'

export function toCacheModel(row: ChatItem): ChatModel {
  return new ChatModel({
    id: row.id,
    type: row.type,
    name: row.name,
    avatar: row.avatar,
    lastMessage: row.lastMessage,
    lastMessageType: row.lastMessageType ?? 'text',
    lastMessageSender: row.lastMessageSender,
    lastMessageTime: shownTime(row.lastMessageTime),
    unreadCount: row.unreadCount,
    isMuted: row.isMuted,
    isPinned: row.isPinned,
    memberCount: row.memberCount > 0 ? row.memberCount : undefined,
    peerUserId: row.peerUserId,
    peerUuid: row.peerUuid,
    isSentByMe: row.isSentByMe,
    premiumType: row.premiumType,
    createdAt: row.createdAt,
    updatedAt: new Date(),
  })
}
