import { localDateTimeText } from '@/core/utils/dates'
import { type Fields, type JsonObject, looseInteger } from '@/core/utils/json'
import { kindNames, type MessageItemType } from '@/domain/kinds/messageKinds'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { favoritePreview } from './favoritePreview'

type Derived =
  'storageId' | 'dedupeKey' | 'type' | 'previewText' | 'isPhoto' | 'canOpenLocation' | 'toJson'

/** A copy of a message with all that shows it again, also when its conversation is gone. */
export class FavoriteMessageEntry {
  readonly messageId!: string
  readonly messageSeq?: number
  readonly chatId!: string
  /** As the conversation was called when the message was kept. */
  readonly chatName!: string
  readonly senderId!: string
  readonly senderName!: string
  readonly senderAvatar?: string
  /** The name of a message kind; another version may know more of them. */
  readonly messageType!: string
  readonly content!: string
  readonly mediaUrl?: string
  readonly thumbnail?: string
  readonly fileName?: string
  /** Milliseconds. */
  readonly mediaDuration?: number
  readonly latitude?: number
  readonly longitude?: number
  readonly locationTitle?: string
  readonly locationAddress?: string
  readonly createdAt!: Date
  readonly collectedAt!: Date

  private constructor(given: Omit<FavoriteMessageEntry, Derived>) {
    Object.assign(this, given)
  }

  static fromMessage(message: MessageItem, chatName: string): FavoriteMessageEntry {
    return new FavoriteMessageEntry({
      messageId: message.id,
      messageSeq: message.seq > 0 ? message.seq : undefined,
      chatId: message.chatId,
      chatName,
      senderId: message.senderId,
      senderName: message.senderName,
      senderAvatar: message.senderAvatar,
      messageType: message.type,
      content: message.content,
      mediaUrl: message.mediaUrl,
      thumbnail: message.thumbnail,
      fileName: message.fileName,
      mediaDuration: message.duration,
      latitude: message.latitude,
      longitude: message.longitude,
      locationTitle: message.locationTitle,
      locationAddress: message.address,
      createdAt: message.createdAt,
      collectedAt: new Date(),
    })
  }

  static fromJson(json: Fields): FavoriteMessageEntry {
    const date = (key: string) => json.looseDate(key) ?? new Date()
    return new FavoriteMessageEntry({
      messageId: json.anyText('message_id', ''),
      messageSeq: wholeNumber(json.source.message_seq),
      chatId: json.anyText('chat_id', ''),
      chatName: json.anyText('chat_name', ''),
      senderId: json.anyText('sender_id', ''),
      senderName: json.anyText('sender_name', ''),
      senderAvatar: json.anyText('sender_avatar'),
      messageType: json.anyText('message_type', 'text'),
      content: json.anyText('content', ''),
      mediaUrl: json.anyText('media_url'),
      thumbnail: json.anyText('thumbnail'),
      fileName: json.anyText('file_name'),
      mediaDuration: wholeNumber(json.source.media_duration),
      latitude: realNumber(json.source.location_latitude),
      longitude: realNumber(json.source.location_longitude),
      locationTitle: json.anyText('location_title'),
      locationAddress: json.anyText('location_address'),
      createdAt: date('created_at'),
      collectedAt: date('collected_at'),
    })
  }

  toJson(): JsonObject {
    return {
      message_id: this.messageId,
      message_seq: this.messageSeq,
      chat_id: this.chatId,
      chat_name: this.chatName,
      sender_id: this.senderId,
      sender_name: this.senderName,
      sender_avatar: this.senderAvatar,
      message_type: this.messageType,
      content: this.content,
      media_url: this.mediaUrl,
      thumbnail: this.thumbnail,
      file_name: this.fileName,
      media_duration: this.mediaDuration,
      location_latitude: this.latitude,
      location_longitude: this.longitude,
      location_title: this.locationTitle,
      location_address: this.locationAddress,
      created_at: this.createdAt.toISOString(),
      collected_at: localDateTimeText(this.collectedAt),
    }
  }

  /** The entry among those of its conversation. */
  get storageId(): string {
    const id = this.messageId.trim()
    const createdAt = this.createdAt.getTime()
    if (id) return `msg:${id}`
    if (this.messageSeq && this.messageSeq > 0) return `seq:${this.messageSeq}`
    if (createdAt > 0) return `time:${createdAt}`
    return `fallback:${this.senderId.trim()}_${this.collectedAt.getTime()}`
  }

  /** The same for all copies of one message. */
  get dedupeKey(): string {
    const chatId = this.chatId.trim()
    return chatId ? `${chatId}::${this.storageId}` : this.storageId
  }

  get type(): MessageItemType {
    return kindNames.find((name) => name === this.messageType) ?? 'text'
  }

  /** One line for lists, in the user's language. */
  get previewText(): string {
    return favoritePreview(this)
  }

  get isPhoto(): boolean {
    return this.type === 'image' || this.type === 'gif'
  }

  get canOpenLocation(): boolean {
    const isPlaced = this.latitude !== undefined && this.longitude !== undefined
    return this.type === 'location' && isPlaced
  }
}

const wholeNumber = (value: unknown) =>
  typeof value === 'number' ? Math.trunc(value) : looseInteger(value)

function realNumber(value: unknown): number | undefined {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined
}
