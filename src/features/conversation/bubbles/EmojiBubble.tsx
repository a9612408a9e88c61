import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import styles from './EmojiBubble.module.css'
import type { BubbleProps } from './MessageBubble'
import { BareFacts } from './parts/BareFacts'

/** Pixels, by how many there are. */
const sizes = [100, 80, 64]

interface Props extends BubbleProps {
  emojis: readonly string[]
}

/** A few emojis, large and without a bubble. */
export function EmojiBubble({ emojis, row: { message } }: Props) {
  const size = sizes[emojis.length - 1] ?? 64
  return (
    <>
      <div className={styles.emojis}>
        {emojis.map((emoji, index) => (
          <LargeEmoji key={index} emoji={emoji} size={size} />
        ))}
      </div>
      <BareFacts message={message} />
    </>
  )
}

function LargeEmoji({ emoji, size }: { emoji: string; size: number }) {
  const animation = EmojiAnimations.findByEmoji(emoji)
  const still = (
    <span className={styles.still} style={{ width: size, height: size, fontSize: size * 0.8 }}>
      {emoji}
    </span>
  )
  if (!animation) return still
  return (
    <VisibleLottie asset={animation.path} width={size} height={size}>
      {still}
    </VisibleLottie>
  )
}
