import { localized } from '@/core/i18n/localized'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import AddIcon from '~icons/ic/round-add-circle-outline'
import styles from './QuickReactions.module.css'

const emojis = ['👍', '❤️', '😂', '😮', '😢', '🙏']

interface Props {
  onReact: (emoji: string) => void
  /** All others are open. */
  showsMore: boolean
  onToggleMore: () => void
}

export function QuickReactions({ onReact, showsMore, onToggleMore }: Props) {
  return (
    <div ref={followArrowKeys} className={styles.row}>
      {emojis.map((emoji) => (
        <button key={emoji} type="button" className={styles.emoji} onClick={() => onReact(emoji)}>
          {emoji}
        </button>
      ))}
      <button
        type="button"
        className={styles.more}
        aria-expanded={showsMore}
        aria-label={localized(more)}
        onClick={onToggleMore}
      >
        <AddIcon />
      </button>
    </div>
  )
}

const more = { zhCN: '更多表情', zhTW: '更多表情', en: 'More emojis' }
