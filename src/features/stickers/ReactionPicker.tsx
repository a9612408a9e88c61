import { useEffect, useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { builtInStickerPacks } from '@/domain/stickers/builtInStickerPacks'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { quickEmojisProvider } from '@/domain/stickers/quickEmojisProvider'
import { recentEmojisProvider, withRecentEmoji } from '@/domain/stickers/recentEmojisProvider'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import { MovingEmoji } from '@/shared/widgets/emoji/MovingEmoji'
import { emojisOf } from './panel/EmojiGrid'
import { PanelPages } from './panel/PanelPages'
import { TabStrip } from './panel/TabStrip'
import { recentTab, tabName } from './panel/usePanelTabs'
import styles from './ReactionPicker.module.css'

/** A small emoji panel to react with: what was picked lately, then the packs that the user has. */
export function ReactionPicker({ onPick }: { onPick: (emoji: string) => void }) {
  useLanguage()
  const store = useNotifier(emojiStoreProvider)
  const recent = useNotifier(recentEmojisProvider)
  const tabs = useReactionTabs()
  const [chosen, choose] = useState(recentTab.id)
  // A pack may be removed while it is looked at.
  const selected = tabs.find(({ id }) => id === chosen) ?? recentTab
  useEffect(() => void store.load(), [store])

  const pick = (emoji: string) => {
    void recent.change(withRecentEmoji(emoji))
    onPick(emoji)
  }
  const choice = { tabs, selected: selected.id, onSelect: choose }
  return (
    <div className={styles.picker}>
      <div className={styles.tabs}>
        <TabStrip {...choice} />
      </div>
      <h3 className={styles.name}>{tabName(selected)}</h3>
      <PanelPages {...choice}>
        {({ pack }) =>
          pack ? <Choice emojis={emojisOf(pack)} onPick={pick} /> : <QuickEmojis onPick={pick} />
        }
      </PanelPages>
    </div>
  )
}

function useReactionTabs() {
  const installed = useWatch(emojiStoreProvider, ({ installedPackIds }) => installedPackIds)
  const packs = builtInStickerPacks.filter(({ id }) => installed.includes(id))
  return [recentTab, ...packs.map((pack) => ({ id: pack.id, pack }))]
}

function QuickEmojis({ onPick }: { onPick: (emoji: string) => void }) {
  return <Choice emojis={useWatch(quickEmojisProvider)} onPick={onPick} />
}

interface ChoiceProps {
  emojis: readonly string[]
  onPick: (emoji: string) => void
}

function Choice({ emojis, onPick }: ChoiceProps) {
  return (
    <div ref={followArrowKeys} className={styles.emojis}>
      {emojis.map((emoji, index) => (
        <button
          key={index}
          type="button"
          className={styles.emoji}
          aria-label={emoji}
          onClick={() => onPick(emoji)}
        >
          <MovingEmoji emoji={emoji} size={32} />
        </button>
      ))}
    </div>
  )
}
