import type { Message } from '@/domain/chatService/models/Message'
import { WireType } from '@/domain/chatService/models/WireType'
import { chatPreviewLabel, isBurnAfterReadLabel } from '@/domain/messages/texts/chatPreviewLabel'
import { localizedCallPreview } from '@/domain/messages/texts/localizedCallPreview'
import {
  looksLikeServerSystemPreviewText,
  resolveServerPreviewText,
} from '@/domain/messages/texts/resolveServerPreviewText'
import { resolveSystemMessageText } from '@/domain/messages/texts/resolveSystemMessageText'
import type { MessageType } from '@/domain/storage/models/ChatModel'
import type { MessageContentType } from './ChatItem'

type Kind = MessageContentType | 'redPacket' | 'transfer' | 'system'

const wireKinds: Readonly<Record<number, Kind>> = {
  [WireType.image]: 'photo',
  [WireType.video]: 'video',
  [WireType.voice]: 'voice',
  [WireType.file]: 'file',
  [WireType.location]: 'location',
  [WireType.sticker]: 'sticker',
  [WireType.contact]: 'contact',
  [WireType.call]: 'call',
  [WireType.redPacket]: 'redPacket',
  [WireType.transfer]: 'transfer',
  [WireType.system]: 'system',
}

const storedKinds: Readonly<Record<MessageType, Kind>> = {
  text: 'text',
  image: 'photo',
  video: 'video',
  audio: 'voice',
  voice: 'voice',
  file: 'file',
  sticker: 'sticker',
  location: 'location',
  contact: 'contact',
  system: 'system',
  call: 'call',
}

const kindOf = (wireType: number): Kind => wireKinds[wireType] ?? 'text'

/** The kind that a row keeps: what has no icon of its own counts as a text. */
export function contentTypeOf(wireType: number): MessageContentType {
  const kind = kindOf(wireType)
  return kind === 'redPacket' || kind === 'transfer' || kind === 'system' ? 'text' : kind
}

function previewOf(kind: Kind, text: string, account: string): string {
  if (kind === 'text') return text
  if (kind === 'call') return localizedCallPreview(text)
  if (kind === 'system') return resolveSystemMessageText(text, { currentUserId: account })
  return chatPreviewLabel(kind)
}

/** Server and cache write many notices as plain texts. */
function keptPreview(kind: Kind, kept: string, account: string): string {
  const text = kept.trim()
  if (looksLikeServerSystemPreviewText(text)) return resolveServerPreviewText(text, account)
  if (kind === 'text' && isBurnAfterReadLabel(text)) return chatPreviewLabel('burnAfterRead')
  return previewOf(kind, text, account)
}

/** The preview of a row that the server lists. */
export function serverPreview(
  text: string | undefined,
  wireType: number | undefined,
  account: string,
): string {
  return keptPreview(kindOf(wireType ?? WireType.text), text ?? '', account)
}

/** The preview of a row from the device's cache. Labels come back in the language of today. */
export function storedPreview(
  text: string | undefined,
  type: MessageType,
  account: string,
): string {
  return keptPreview(storedKinds[type], text ?? '', account)
}

export interface Preview {
  readonly text: string
  readonly type: MessageContentType
}

/** The preview of a message that has just been written. */
export function previewForMessage(message: Message, account: string): Preview {
  const type = contentTypeOf(message.type)
  if (message.burnAfterRead) return { text: chatPreviewLabel('burnAfterRead'), type }
  const kind = kindOf(message.type)
  const { text } = message.content
  const isWithoutWords = kind === 'text' && text === undefined
  return {
    text: isWithoutWords ? chatPreviewLabel('message') : previewOf(kind, text ?? '', account),
    type,
  }
}
