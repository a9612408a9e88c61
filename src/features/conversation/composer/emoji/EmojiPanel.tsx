import { useState } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { recentEmojisProvider } from '@/domain/stickers/recentEmojisProvider'
import { IconButton } from '@/shared/widgets/IconButton'
import BackspaceIcon from '~icons/ic/outline-backspace'
import styles from './EmojiPanel.module.css'
import type { EmojiPick } from './EmojiPick'

const all = EmojiAnimations.all.map(({ emoji }) => emoji)

/** Those that the user picked lately come first. */
export function EmojiPanel({ onPick }: { onPick: (pick: EmojiPick) => void }) {
  useLanguage()
  const recent = useNotifier(recentEmojisProvider)
  // The order stands still under the user's finger.
  const [latest] = useState(recent.state)
  const pick = (emoji: string) => {
    onPick({ kind: 'emoji', emoji })
    void recent.add(emoji)
  }
  return (
    <div className={styles.panel}>
      <div className={styles.scroller}>
        {latest.length > 0 && <Group name={localized(lately)} emojis={latest} onPick={pick} />}
        <Group name={localized(every)} emojis={all} onPick={pick} />
      </div>
      <IconButton
        className={styles.delete}
        icon={<BackspaceIcon />}
        label={text('delete')}
        onClick={() => onPick({ kind: 'delete' })}
      />
    </div>
  )
}

interface GroupProps {
  name: string
  emojis: readonly string[]
  onPick: (emoji: string) => void
}

function Group({ name, emojis, onPick }: GroupProps) {
  return (
    <section aria-label={name}>
      <h3 className={styles.name}>{name}</h3>
      <div className={styles.grid}>
        {emojis.map((emoji) => (
          <button key={emoji} type="button" className={styles.emoji} onClick={() => onPick(emoji)}>
            {emoji}
          </button>
        ))}
      </div>
    </section>
  )
}

const lately = { zhCN: '最近使用', zhTW: '最近使用', en: 'Recently used' }
const every = { zhCN: '全部表情', zhTW: '全部表情', en: 'All emoji' }
