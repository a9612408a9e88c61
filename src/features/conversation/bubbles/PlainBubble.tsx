import { useLanguage } from '@/core/i18n/languageProvider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { kindFacts } from '@/domain/messages/messageKinds'
import { chatPreviewLabel } from '@/domain/messages/texts/chatPreviewLabel'
import type { BubbleProps } from './MessageBubble'
import { BubbleBox } from './parts/BubbleBox'

/** Names a message by its kind, for kinds that have no bubble of their own. */
export function PlainBubble({ row: { message } }: BubbleProps) {
  useLanguage()
  const words = wordsOf(message)
  return (
    <BubbleBox message={message}>
      {chatPreviewLabel(message.type)}
      {words && ` ${words}`}
    </BubbleBox>
  )
}

/** Captions and names; wallet messages hold data for machines. */
function wordsOf({ type, content, fileName }: MessageItem): string | undefined {
  if (kindFacts(type).isWallet) return undefined
  return type === 'file' ? fileName : content
}
