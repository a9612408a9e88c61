import type { ChatModel, MessageType } from '@/domain/storage/models/ChatModel'
import { ChatItem, type MessageContentType } from '../ChatItem'
import { storedPreview } from '../chatPreviews'
import { shownTime } from '../shownTime'

/** Who looks at the list. */
export interface Reader {
  /** The uuid. */
  readonly account: string
  /** The number, by which stored rows know people. */
  readonly userId: string
}

const contentTypes: Readonly<Record<MessageType, MessageContentType>> = {
  text: 'text',
  image: 'photo',
  video: 'video',
  audio: 'text',
  voice: 'voice',
  file: 'file',
  sticker: 'sticker',
  location: 'location',
  contact: 'contact',
  system: 'text',
  call: 'call',
}

export function fromCacheModel(model: ChatModel, reader: Reader): ChatItem {
  const { type, peerUserId } = model
  return new ChatItem({
    id: model.id,
    name: model.name,
    type,
    avatar: model.avatar,
    lastMessage: storedPreview(model.lastMessage, model.lastMessageType, reader.account),
    lastMessageTime: shownTime(model.lastMessageTime),
    lastMessageSender: model.lastMessageSender,
    lastMessageType: contentTypes[model.lastMessageType],
    unreadCount: model.unreadCount,
    isPinned: model.isPinned,
    isMuted: model.isMuted,
    isSelf: type === 'private' && reader.userId !== '' && peerUserId === reader.userId,
    memberTotal: model.memberCount ?? 0,
    createdAt: model.createdAt,
    peerUserId,
    premiumType: model.premiumType,
  })
}
