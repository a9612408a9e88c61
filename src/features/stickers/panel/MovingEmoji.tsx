import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'

/** An emoji that moves, if there is an animation of it. */
export function MovingEmoji({ emoji, size }: { emoji: string; size: number }) {
  const animation = EmojiAnimations.findByEmoji(emoji)
  if (!animation) return emoji
  return (
    <VisibleLottie asset={animation.path} width={size} height={size}>
      {emoji}
    </VisibleLottie>
  )
}
