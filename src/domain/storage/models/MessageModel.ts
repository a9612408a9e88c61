import { kindNames, type MessageItemType } from '@/domain/kinds/messageKinds'
import type { NewRow, Schema } from '../schema'
import { storeIdHash } from '../storeIdHash'

/** The order is stored: new members go to the end. */
const messageStatuses = ['sending', 'sent', 'delivered', 'read', 'failed'] as const
export type MessageStatus = (typeof messageStatuses)[number]

/** A message as the device remembers it. */
export class MessageModel {
  /** The message id that client and server share. */
  id = ''
  chatId = ''
  senderId = ''
  senderName = ''
  senderAvatar?: string
  senderNicknameColor?: string
  senderEmojiAvatar?: string
  type: MessageItemType = 'text'
  /** The text; of a location a JSON object with `latitude`, `longitude`, `title`, `address`. */
  content = ''
  seq = 0
  localPath?: string
  remoteUrl?: string
  thumbnail?: string
  mediaWidth?: number
  mediaHeight?: number
  mediaSize?: number
  /** Milliseconds. */
  mediaDuration?: number
  fileName?: string
  isOutgoing = true
  status: MessageStatus = 'sending'
  isRead = false
  replyToId?: string
  replyToPreview?: string
  replyToSenderName?: string
  forwardFrom?: string
  /** A JSON list; missing when nobody reacted. */
  reactions?: string
  contactUserId?: string
  contactName?: string
  contactAvatar?: string
  contactUsername?: string
  createdAt = new Date()
  editedAt?: Date
  isDeleted = false
  burnAfterRead = false
  burnAfterSeconds = 0
  /** This device could not open the message: its content is only a note. */
  isClosed = false

  constructor(
    values: NewRow<MessageModel, 'id' | 'chatId' | 'senderId' | 'senderName' | 'content'>,
  ) {
    Object.assign(this, values)
  }

  get storeId(): string {
    return storeIdHash(this.id)
  }
}

export const messageSchema: Schema<MessageModel> = {
  name: 'MessageModel',
  properties: {
    burnAfterRead: 'bool',
    burnAfterSeconds: 'long',
    chatId: 'string',
    contactAvatar: 'string',
    contactName: 'string',
    contactUserId: 'string',
    contactUsername: 'string',
    content: 'string',
    createdAt: 'dateTime',
    editedAt: 'dateTime',
    fileName: 'string',
    forwardFrom: 'string',
    id: 'string',
    isDeleted: 'bool',
    isOutgoing: 'bool',
    isRead: 'bool',
    localPath: 'string',
    mediaDuration: 'long',
    mediaHeight: 'long',
    mediaSize: 'long',
    mediaWidth: 'long',
    reactions: 'string',
    remoteUrl: 'string',
    replyToId: 'string',
    replyToPreview: 'string',
    senderAvatar: 'string',
    senderEmojiAvatar: 'string',
    senderId: 'string',
    senderName: 'string',
    senderNicknameColor: 'string',
    seq: 'long',
    status: messageStatuses,
    thumbnail: 'string',
    type: kindNames,
    replyToSenderName: 'string',
    isClosed: 'bool',
  },
  indexed: ['chatId', 'senderId', 'createdAt', 'seq'],
  indexes: ['[chatId+createdAt]', '[chatId+seq]', 'senderId', 'createdAt'],
  create: () => new MessageModel({ id: '', chatId: '', senderId: '', senderName: '', content: '' }),
}
