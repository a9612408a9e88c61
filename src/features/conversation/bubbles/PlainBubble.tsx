import { useLanguage } from '@/core/i18n/languageProvider'
import type { MessageItem, MessageItemType } from '@/domain/messages/MessageItem'
import { chatPreviewLabel, type PreviewLabel } from '@/domain/messages/texts/chatPreviewLabel'
import type { MessageBubbleProps } from './MessageBubble'
import { BubbleBox } from './parts/BubbleBox'

const labels: Partial<Record<MessageItemType, PreviewLabel>> = {
  image: 'photo',
  gif: 'photo',
  video: 'video',
  voice: 'voice',
  file: 'file',
  sticker: 'sticker',
  location: 'location',
  contact: 'contact',
  call: 'call',
  redPacket: 'redPacket',
  transfer: 'transfer',
}

/** Names a message by its kind, for kinds that have no bubble of their own. */
export function PlainBubble(props: MessageBubbleProps) {
  useLanguage()
  const { message } = props
  const words = wordsOf(message)
  return (
    <BubbleBox {...props}>
      {chatPreviewLabel(labels[message.type] ?? 'message')}
      {words && ` ${words}`}
    </BubbleBox>
  )
}

/** Captions and names; wallet messages hold data for machines. */
function wordsOf({ type, content, fileName }: MessageItem): string | undefined {
  if (type === 'redPacket' || type === 'transfer') return undefined
  return type === 'file' ? fileName : content
}
