import type { ChatModel } from '@/domain/storage/models/ChatModel'
import { ChatItem } from '../ChatItem'
import { keptPreview } from '../chatPreviews'
import { shownTime } from '../shownTime'

/** Who looks at the list. */
export interface Reader {
  /** The uuid. */
  readonly account: string
  /** The number, by which stored rows know people. */
  readonly userId: string
}

export function fromCacheModel(model: ChatModel, reader: Reader): ChatItem {
  const { type, peerUserId } = model
  return new ChatItem({
    id: model.id,
    name: model.name,
    type,
    avatar: model.avatar,
    lastMessage: keptPreview(model.lastMessage, model.lastMessageType, reader.account),
    lastMessageTime: shownTime(model.lastMessageTime),
    lastMessageSender: model.lastMessageSender,
    lastMessageType: model.lastMessageType,
    isSentByMe: model.isSentByMe,
    unreadCount: model.unreadCount,
    isPinned: model.isPinned,
    isMuted: model.isMuted,
    isSelf: type === 'private' && reader.userId !== '' && peerUserId === reader.userId,
    memberTotal: model.memberCount ?? 0,
    createdAt: model.createdAt,
    peerUserId,
    peerUuid: model.peerUuid,
    premiumType: model.premiumType,
  })
}
