import type { ReactNode } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { VisibleLottie } from './VisibleLottie'

interface Props {
  emoji: string
  size: number
  /** The still emoji, where it needs a look of its own. */
  children?: ReactNode
}

/** An emoji that moves, if there is an animation of it. */
export function MovingEmoji({ emoji, size, children = emoji }: Props) {
  const animation = EmojiAnimations.findByEmoji(emoji)
  if (!animation) return children
  return (
    <VisibleLottie asset={animation.path} size={size}>
      {children}
    </VisibleLottie>
  )
}
