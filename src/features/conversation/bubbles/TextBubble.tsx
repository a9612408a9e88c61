import { AnimatedEmojiText } from '@/shared/widgets/emoji/AnimatedEmojiText'
import { EmojiBubble } from './EmojiBubble'
import type { BubbleProps } from './MessageBubble'
import { BubbleBox } from './parts/BubbleBox'
import { pureEmojis } from './pureEmojis'

const EMOJI_SIZE = 24

/** Up to three emojis by themselves need no bubble. */
export function TextBubble({ row }: BubbleProps) {
  const { content } = row.message
  const emojis = pureEmojis(content)
  if (emojis) return <EmojiBubble row={row} emojis={emojis} />
  return (
    <BubbleBox message={row.message}>
      <AnimatedEmojiText text={content} emojiSize={EMOJI_SIZE} />
    </BubbleBox>
  )
}
