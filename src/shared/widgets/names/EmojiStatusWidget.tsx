import { MovingEmoji } from '../emoji/MovingEmoji'

/** The emoji that a person has set beside their name. */
export function EmojiStatusWidget({ emoji, size }: { emoji?: string | null; size: number }) {
  if (!emoji) return null
  return (
    <MovingEmoji emoji={emoji} size={size}>
      <span style={{ fontSize: size * 0.85, lineHeight: 1 }}>{emoji}</span>
    </MovingEmoji>
  )
}
