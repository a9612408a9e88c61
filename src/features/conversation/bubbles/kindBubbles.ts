import type { ComponentType } from 'react'
import type { MessageItemType } from '@/domain/kinds/messageKinds'
import { CallBubble } from './CallBubble'
import { ContactBubble } from './ContactBubble'
import { FileBubble } from './FileBubble'
import { GifBubble } from './GifBubble'
import { LocationBubble } from './LocationBubble'
import type { BubbleProps } from './MessageBubble'
import { RedPacketBubble, TransferBubble } from './PaymentBubbles'
import { PhotoBubble } from './PhotoBubble'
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
  gif: GifBubble,
  location: LocationBubble,
  contact: ContactBubble,
  poll: TextBubble,
  system: TextBubble,
  call: CallBubble,
  redPacket: RedPacketBubble,
  transfer: TransferBubble,
}
