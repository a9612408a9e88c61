import { useNotifier, useWatch } from '@/core/container/react'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { quickEmojisProvider } from '@/domain/stickers/quickEmojisProvider'
import { recentEmojisProvider, withRecentEmoji } from '@/domain/stickers/recentEmojisProvider'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import { MovingEmoji } from '@/shared/widgets/emoji/MovingEmoji'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import styles from './stickers.module.css'

/** A tap puts an emoji in front of the others. */
export function QuickEmojis() {
  const recent = useNotifier(recentEmojisProvider)
  const pick = (emoji: string) => {
    GlobalHaptics.selection()
    void recent.change(withRecentEmoji(emoji))
  }
  return (
    <PreferenceGroup>
      <div ref={followArrowKeys} className={styles.recent}>
        {useWatch(quickEmojisProvider).map((emoji) => (
          <button
            key={emoji}
            type="button"
            className={styles.emoji}
            aria-label={emoji}
            onClick={() => pick(emoji)}
          >
            <MovingEmoji emoji={emoji} size={36} />
          </button>
        ))}
      </div>
    </PreferenceGroup>
  )
}
