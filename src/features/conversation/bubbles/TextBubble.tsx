import { AnimatedEmojiText } from '@/shared/widgets/emoji/AnimatedEmojiText'
import { EmojiBubble } from './EmojiBubble'
import type { MessageBubbleProps } from './MessageBubble'
import { BubbleBox } from './parts/BubbleBox'
import { pureEmojis } from './pureEmojis'

const EMOJI_SIZE = 24

/** Up to three emojis by themselves need no bubble. */
export function TextBubble(props: MessageBubbleProps) {
  const { content } = props.message
  const emojis = pureEmojis(content)
  if (emojis) return <EmojiBubble {...props} emojis={emojis} />
  return (
    <BubbleBox {...props}>
      <AnimatedEmojiText text={content} emojiSize={EMOJI_SIZE} />
    </BubbleBox>
  )
}
