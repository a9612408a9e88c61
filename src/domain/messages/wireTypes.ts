import { WireType } from '@/domain/chatService/models/WireType'
import type { MessageItemType } from './MessageItem'

const kinds: Readonly<Record<number, MessageItemType>> = {
  [WireType.image]: 'image',
  [WireType.video]: 'video',
  [WireType.voice]: 'voice',
  [WireType.file]: 'file',
  [WireType.location]: 'location',
  [WireType.contact]: 'contact',
  [WireType.call]: 'call',
  [WireType.redPacket]: 'redPacket',
  [WireType.transfer]: 'transfer',
  [WireType.system]: 'system',
}

/** What this version does not know is shown as a text. */
export const kindOfWireType = (type: number): MessageItemType => kinds[type] ?? 'text'

const sendable: Partial<Record<MessageItemType, number>> = {
  text: WireType.text,
  image: WireType.image,
  gif: WireType.image,
  video: WireType.video,
  voice: WireType.voice,
  file: WireType.file,
  location: WireType.location,
  contact: WireType.contact,
}

/** Undefined for kinds that only the server writes. */
export const wireTypeOf = (kind: MessageItemType): number | undefined => sendable[kind]
