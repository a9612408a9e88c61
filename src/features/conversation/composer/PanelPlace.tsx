import { useState } from 'react'
import { useNotifier, useWatch } from '../../../core/container/react'
import { useBackGuard } from '../../../core/router/page'
import { composerProvider } from '../providers/composerProvider'
import { useConversation } from '../widgets/ConversationScope'
import { EmojiPanel } from './emoji/EmojiPanel'
import styles from './PanelPlace.module.css'

/** Where keyboard and panel take turns, without the messages moving in between. */
export function PanelPlace() {
  const { chatId } = useConversation()
  const composer = useNotifier(composerProvider(chatId))
  const isOpen = useWatch(composerProvider(chatId), ({ panel }) => panel === 'emoji')
  const [isGone, setGone] = useState(true)
  if (isOpen && isGone) setGone(false)
  useBackGuard(() => {
    if (isOpen) composer.closePanel()
    return isOpen
  })
  return (
    <div className={styles.place}>
      <div
        className={isOpen ? styles.open : styles.closed}
        inert={!isOpen}
        onTransitionEnd={({ target, currentTarget }) => {
          if (target === currentTarget) setGone(!isOpen)
        }}
      >
        {!isGone && <EmojiPanel onPick={(pick) => composer.pick(pick)} />}
      </div>
    </div>
  )
}
