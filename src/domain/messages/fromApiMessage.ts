import { ApiConfig } from '@/domain/api/ApiConfig'
import type { Message } from '@/domain/chatService/models/Message'
import { kindOfWire } from '@/domain/kinds/messageKinds'
import { cardRow } from './cardRow'
import type { MessageItem, MessageStatus } from './MessageItem'
import { repairWalletType } from './repairWalletType'
import { locationLabel } from './texts/messageTexts'

/** The row of a message from the server. */
export function fromApiMessage(message: Message, currentUserId: string): MessageItem {
  const { replyTo } = message
  const { type, content, ...parts } = contentOf(message)
  return {
    id: message.msgId,
    chatId: message.chatId,
    senderId: message.senderId,
    senderName: message.senderName,
    senderAvatar: message.senderAvatar,
    senderNicknameColor: message.senderNicknameColor,
    senderPremiumType: message.senderPremiumType,
    senderEmojiAvatar: message.senderEmojiAvatar,
    ...repairWalletType(type, content),
    content,
    ...parts,
    isMe: message.senderId === currentUserId,
    status: statusOf(message),
    isRead: message.status >= 3,
    replyTo: replyTo && {
      msgId: replyTo.msgId,
      senderName: replyTo.senderName,
      content: replyTo.content,
    },
    createdAt: message.createdAt,
    editedAt: message.editedAt,
    isEdited: message.isEdited,
    isDeleted: message.isRevoked,
    revokedBy: message.revokedBy,
    burnAfterRead: message.burnAfterRead,
    burnAfterSeconds: message.burnAfterSeconds,
    burnLocked: false,
    seq: message.seq,
    reactions: message.reactions,
  }
}

function statusOf({ status }: Message): MessageStatus {
  if (status >= 3) return 'read'
  return status === 2 ? 'delivered' : 'sent'
}

type Parts = Pick<MessageItem, 'type' | 'content'> & Partial<MessageItem>

const address = (url: string | undefined) => ApiConfig.getMediaUrl(url ?? '')

function contentOf({ type: wireType, content }: Message): Parts {
  const { text = '', media, voice, file, location, contact } = content
  const kind = kindOfWire(wireType)
  // A sticker comes as its emoji, which a text draws large.
  const type = kind === 'sticker' ? 'text' : kind
  const plain = { type, content: text }
  if (type === 'image' && media) {
    const isGif = media.mimeType.split(';')[0]?.trim().toLowerCase() === 'image/gif'
    return {
      type: isGif ? 'gif' : 'image',
      content: text,
      mediaUrl: address(media.url),
      thumbnail: isGif ? undefined : address(media.thumbnail),
      mediaWidth: media.width,
      mediaHeight: media.height,
      mediaSize: media.size,
    }
  }
  if (type === 'video' && media) {
    return {
      ...plain,
      mediaUrl: address(media.url),
      thumbnail: address(media.thumbnail),
      mediaWidth: media.width,
      mediaHeight: media.height,
      duration: media.duration,
      mediaSize: media.size,
    }
  }
  if (type === 'voice' && voice) {
    return {
      type,
      content: voice.transcript ?? '',
      mediaUrl: address(voice.url),
      duration: voice.duration,
      mediaSize: voice.size,
    }
  }
  if (type === 'file' && file) {
    const { url, name, size } = file
    return { ...plain, mediaUrl: address(url), fileName: name, mediaSize: size }
  }
  if (type === 'location' && location) {
    const { latitude, longitude, title, address } = location
    return {
      type,
      content: title || address || locationLabel(),
      latitude,
      longitude,
      locationTitle: title,
      address,
    }
  }
  if (type === 'contact' && contact) return cardRow(contact)
  return plain
}
