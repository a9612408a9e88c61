import { useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { PanelEmojiPicker } from '@/features/stickers/PanelEmojiPicker'
import { useBackGuard } from '@/shared/router/page'
import { useConversation } from '../ConversationScope'
import { ComposerTools } from './ComposerTools'
import { composerProvider } from './composerProvider'
import styles from './PanelPlace.module.css'

/** Where keyboard and panel take turns, without the messages moving in between. */
export function PanelPlace() {
  const { chatId } = useConversation()
  const composer = useNotifier(composerProvider(chatId))
  const panel = useWatch(composerProvider(chatId), (state) => state.panel)
  const isOpen = panel !== undefined
  /** What is drawn, also while it goes. */
  const [shown, setShown] = useState(panel)
  if (panel && panel !== shown) setShown(panel)
  useBackGuard(() => {
    if (isOpen) composer.closePanel()
    return isOpen
  })
  return (
    <div className={styles.place} data-panel={panel}>
      <div
        className={isOpen ? styles.open : styles.closed}
        inert={!isOpen}
        onTransitionEnd={({ target, currentTarget }) => {
          if (target === currentTarget && !isOpen) setShown(undefined)
        }}
      >
        {shown === 'emoji' && <PanelEmojiPicker onPick={(pick) => composer.pick(pick)} />}
        {shown === 'tools' && <ComposerTools />}
      </div>
    </div>
  )
}
