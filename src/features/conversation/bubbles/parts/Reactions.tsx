import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import type { MessageReaction } from '@/domain/messages/MessageReaction'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import styles from './Reactions.module.css'

const EMOJI_SIZE = 22

/** One chip for each emoji, in the order in which they were given first. */
export function Reactions({ reactions }: { reactions: readonly MessageReaction[] }) {
  const counts = new Map<string, number>()
  for (const { emoji } of reactions) counts.set(emoji, (counts.get(emoji) ?? 0) + 1)
  return (
    <div className={styles.chips}>
      {Array.from(counts, ([emoji, count]) => (
        <span key={emoji} className={styles.chip}>
          <Emoji emoji={emoji} />
          {count > 1 && count}
        </span>
      ))}
    </div>
  )
}

function Emoji({ emoji }: { emoji: string }) {
  const still = <span className={styles.still}>{emoji}</span>
  const animation = EmojiAnimations.findByEmoji(emoji)
  if (!animation) return still
  return (
    <VisibleLottie asset={animation.path} width={EMOJI_SIZE} height={EMOJI_SIZE}>
      {still}
    </VisibleLottie>
  )
}
