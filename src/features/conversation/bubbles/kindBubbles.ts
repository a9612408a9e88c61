import type { ComponentType } from 'react'
import type { MessageItemType } from '@/domain/messages/messageKinds'
import { FileBubble } from './FileBubble'
import type { BubbleProps } from './MessageBubble'
import { PhotoBubble } from './PhotoBubble'
import { PlainBubble } from './PlainBubble'
import { StickerBubble } from './StickerBubble'
import { TextBubble } from './TextBubble'
import { VideoBubble } from './VideoBubble'
import { VoiceBubble } from './VoiceBubble'

/** What draws each kind of message. */
export const kindBubbles: Record<MessageItemType, ComponentType<BubbleProps>> = {
  text: TextBubble,
  image: PhotoBubble,
  video: VideoBubble,
  audio: TextBubble,
  voice: VoiceBubble,
  file: FileBubble,
  sticker: StickerBubble,
  gif: PhotoBubble,
  location: PlainBubble,
  contact: PlainBubble,
  poll: TextBubble,
  system: TextBubble,
  call: PlainBubble,
  redPacket: PlainBubble,
  transfer: PlainBubble,
}
