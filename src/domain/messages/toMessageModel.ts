import { MessageModel } from '@/domain/storage/models/MessageModel'
import type { MessageItem } from './MessageItem'
import { reactionToJson } from './MessageReaction'

/** The form in which the device remembers a row. */
export function toMessageModel(row: MessageItem): MessageModel {
  const { reactions } = row
  return new MessageModel({
    id: row.id,
    chatId: row.chatId,
    senderId: row.senderId,
    senderName: row.senderName,
    senderAvatar: row.senderAvatar,
    senderNicknameColor: row.senderNicknameColor,
    senderEmojiAvatar: row.senderEmojiAvatar,
    type: row.isWalletUnconfirmed ? 'text' : row.type,
    content: row.type === 'location' && !row.isDeleted ? locationJson(row) : row.content,
    seq: row.seq,
    remoteUrl: row.mediaUrl,
    thumbnail: row.thumbnail,
    mediaWidth: row.mediaWidth,
    mediaHeight: row.mediaHeight,
    mediaSize: row.mediaSize,
    mediaDuration: row.duration,
    fileName: row.fileName,
    isOutgoing: row.isMe,
    status: row.status,
    isRead: row.isRead,
    replyToId: row.replyTo?.msgId,
    replyToPreview: row.replyTo?.content,
    replyToSenderName: row.replyTo?.senderName,
    reactions: reactions.length > 0 ? JSON.stringify(reactions.map(reactionToJson)) : undefined,
    contactUserId: row.contactUserId,
    contactName: row.contactName,
    contactAvatar: row.contactAvatar,
    contactUsername: row.contactUsername,
    createdAt: row.createdAt,
    editedAt: row.editedAt,
    isDeleted: row.isDeleted,
    isClosed: row.isClosed,
    burnAfterRead: row.burnAfterRead,
    burnAfterSeconds: row.burnAfterSeconds,
  })
}

function locationJson({ latitude, longitude, locationTitle, address }: MessageItem): string {
  return JSON.stringify({
    latitude: latitude ?? null,
    longitude: longitude ?? null,
    title: locationTitle,
    address,
  })
}
