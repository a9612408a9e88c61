import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { VisibleLottie } from '../emoji/VisibleLottie'

/** The emoji that a person has set beside their name. */
export function EmojiStatusWidget({ emoji, size }: { emoji?: string | null; size: number }) {
  if (!emoji) return null
  const still = <span style={{ fontSize: size * 0.85, lineHeight: 1 }}>{emoji}</span>
  const animation = EmojiAnimations.findByEmoji(emoji)
  if (!animation) return still
  return (
    <VisibleLottie asset={animation.path} width={size} height={size}>
      {still}
    </VisibleLottie>
  )
}
