import { ChatModel, type MessageType } from '@/domain/storage/models/ChatModel'
import type { ChatItem, MessageContentType } from '../ChatItem'
import { shownTime } from '../shownTime'

const storedTypes: Readonly<Record<MessageContentType, MessageType>> = {
  text: 'text',
  photo: 'image',
  video: 'video',
  voice: 'voice',
  file: 'file',
  sticker: 'sticker',
  location: 'location',
  contact: 'contact',
  call: 'call',
}

export function toCacheModel(row: ChatItem): ChatModel {
  return new ChatModel({
    id: row.id,
    type: row.type,
    name: row.name,
    avatar: row.avatar,
    lastMessage: row.lastMessage,
    lastMessageType: storedTypes[row.lastMessageType ?? 'text'],
    lastMessageSender: row.lastMessageSender,
    lastMessageTime: shownTime(row.lastMessageTime),
    unreadCount: row.unreadCount,
    isMuted: row.isMuted,
    isPinned: row.isPinned,
    memberCount: row.memberCount > 0 ? row.memberCount : undefined,
    peerUserId: row.peerUserId,
    premiumType: row.premiumType,
    createdAt: row.createdAt,
    updatedAt: new Date(),
  })
}
