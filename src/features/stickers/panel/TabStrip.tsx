import { useEffect, useRef } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { StillEmoji } from '@/shared/widgets/emoji/StillEmoji'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import DiamondIcon from '~icons/ic/round-diamond'
import HeartIcon from '~icons/ic/round-favorite-border'
import ClockIcon from '~icons/ic/round-schedule'
import SmileIcon from '~icons/ic/round-sentiment-satisfied-alt'
import styles from './TabStrip.module.css'
import { emojiTab, type PanelTab, recentTab, tabName } from './usePanelTabs'

export interface TabChoice {
  tabs: readonly PanelTab[]
  selected: string
  onSelect: (id: string) => void
}

/** A button for each page of a panel. */
export function TabStrip({ tabs, selected, onSelect }: TabChoice) {
  const strip = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const tab = strip.current?.querySelector<HTMLElement>(`[data-tab="${selected}"]`)
    if (strip.current && tab) showInMiddle(strip.current, tab)
  }, [selected])
  const select = (id: string) => {
    GlobalHaptics.selection()
    onSelect(id)
  }
  return (
    <div ref={strip} className={styles.strip}>
      {tabs.map((tab) => (
        <TabButton
          key={tab.id}
          tab={tab}
          isSelected={tab.id === selected}
          onSelect={() => select(tab.id)}
        />
      ))}
    </div>
  )
}

/** `scrollIntoView` would move whatever is around the panel as well. */
function showInMiddle(strip: HTMLElement, { offsetLeft, offsetWidth }: HTMLElement): void {
  strip.scrollTo({ left: offsetLeft - (strip.clientWidth - offsetWidth) / 2, behavior: 'smooth' })
}

interface TabButtonProps {
  tab: PanelTab
  isSelected: boolean
  onSelect: () => void
}

function TabButton({ tab, isSelected, onSelect }: TabButtonProps) {
  const name = tabName(tab)
  return (
    <button
      type="button"
      className={styles.tab}
      data-tab={tab.id}
      aria-current={isSelected}
      aria-label={name}
      title={name}
      onClick={onSelect}
    >
      <TabSign tab={tab} isSelected={isSelected} />
      {tab.isForMembers && <DiamondIcon className={styles.diamond} />}
    </button>
  )
}

/** Only the pack that is looked at moves. */
function TabSign({ tab, isSelected }: { tab: PanelTab; isSelected: boolean }) {
  if (tab.id === emojiTab.id) return <SmileIcon />
  if (tab.id === recentTab.id) return <ClockIcon />
  if (!tab.pack) return <HeartIcon />
  const animation = EmojiAnimations.findByFile(tab.pack.previewFile)
  const emoji = animation?.emoji ?? tab.pack.previewEmoji
  if (!animation || !isSelected) {
    return <StillEmoji emoji={emoji} animation={animation?.path} size={PREVIEW_SIZE} />
  }
  return (
    <VisibleLottie asset={animation.path} size={PREVIEW_SIZE}>
      {emoji}
    </VisibleLottie>
  )
}

const PREVIEW_SIZE = 22
