import { useEffect, useState } from 'react'
import { useContainer, useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { memberStickersProvider } from '@/domain/stickers/memberStickersProvider'
import { recentEmojisProvider, withRecentEmoji } from '@/domain/stickers/recentEmojisProvider'
import { stickerCatalogProvider } from '@/domain/stickers/stickerCatalogProvider'
import { useNavigator } from '@/shared/router/page'
import { useSteadyActions } from '@/shared/utils/useSteadyActions'
import { restAnimations } from '@/shared/widgets/emoji/animationClock'
import type { EmojiPick } from './EmojiPick'
import { openEmojiStore } from './openEmojiStore'
import styles from './PanelEmojiPicker.module.css'
import { EmojiGrid, StickerGrid } from './panel/EmojiGrid'
import { FavoritesGrid } from './panel/FavoritesGrid'
import { PanelBar } from './panel/PanelBar'
import { PanelPages } from './panel/PanelPages'
import { type PanelActions, PanelScope } from './panel/PanelScope'
import { StoreEntry } from './panel/StoreEntry'
import { emojiTab, type PanelTab, usePanelTabs } from './panel/usePanelTabs'

/** Emojis, favourites and sticker packs to pick from. It is as large as its parent allows. */
export function PanelEmojiPicker({ onPick }: { onPick: (pick: EmojiPick) => void }) {
  useLanguage()
  const actions = usePanelWork(onPick)
  const tabs = usePanelTabs()
  const [chosen, choose] = useState(emojiTab.id)
  // A pack may be removed while it is looked at.
  const selected = tabs.some(({ id }) => id === chosen) ? chosen : emojiTab.id
  return (
    <PanelScope value={actions}>
      <div className={styles.panel} onScrollCapture={() => restAnimations(SCROLL_REST_MS)}>
        <PanelBar tabs={tabs} selected={selected} onSelect={choose} />
        <StoreEntry />
        <PanelPages tabs={tabs} selected={selected} onSelect={choose}>
          {pageOf}
        </PanelPages>
      </div>
    </PanelScope>
  )
}

function pageOf({ id, pack }: PanelTab) {
  if (pack) return <StickerGrid pack={pack} />
  return id === emojiTab.id ? <EmojiGrid /> : <FavoritesGrid />
}

/** From one step of a scroll to the next. */
const SCROLL_REST_MS = 120

function usePanelWork(onPick: (pick: EmojiPick) => void): PanelActions {
  const navigator = useNavigator()
  const container = useContainer()
  const store = useNotifier(emojiStoreProvider)
  const catalog = useNotifier(stickerCatalogProvider)
  const recent = useNotifier(recentEmojisProvider)
  useEffect(() => {
    void store.load()
    void catalog.load()
    // The tabs for members stay in their place while the server is asked once more.
    const isKnown = container.read(memberStickersProvider).status !== 'loading'
    if (isKnown) container.invalidate(memberStickersProvider)
  }, [store, catalog, container])
  return useSteadyActions<PanelActions>({
    pickEmoji: (emoji) => {
      GlobalHaptics.selection()
      onPick({ kind: 'emoji', emoji })
      void recent.change(withRecentEmoji(emoji))
    },
    pickPicture: (picture) => {
      GlobalHaptics.selection()
      onPick({ kind: 'custom', ...picture })
    },
    deleteBackward: () => onPick({ kind: 'delete' }),
    toggleFavorite: (code) => void store.toggleFavorite(code),
    openStore: (tab) => openEmojiStore(navigator, tab),
  })
}
