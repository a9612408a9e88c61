import type { MessageReaction } from '@/domain/messages/MessageReaction'
import { MovingEmoji } from '@/shared/widgets/emoji/MovingEmoji'
import styles from './Reactions.module.css'

const EMOJI_SIZE = 22

interface Props {
  id: string
  reactions: readonly MessageReaction[]
}

/** One chip for each emoji, in the order in which they were given first. */
export function Reactions({ id, reactions }: Props) {
  const counts = new Map<string, number>()
  for (const { emoji } of reactions) counts.set(emoji, (counts.get(emoji) ?? 0) + 1)
  return (
    <div id={id} className={styles.chips}>
      {Array.from(counts, ([emoji, count]) => (
        <span key={emoji} className={styles.chip}>
          <MovingEmoji emoji={emoji} size={EMOJI_SIZE}>
            <span className={styles.still}>{emoji}</span>
          </MovingEmoji>
          {count > 1 && count}
        </span>
      ))}
    </div>
  )
}
