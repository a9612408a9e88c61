import type { KeyboardEvent, ReactNode } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { RoundTick } from '@/shared/widgets/RoundTick'
import { useConversation } from '../ConversationScope'
import { messagePreview } from '../composer/messagePreview'
import styles from './Selectable.module.css'
import { selectionProvider } from './selectionProvider'

/** A message of the timeline. While the user selects some, a tap anywhere on it selects it. */
export function Selectable({ message, children }: { message: MessageItem; children: ReactNode }) {
  const { chatId } = useConversation()
  const selection = useNotifier(selectionProvider(chatId))
  const isSelecting = useWatch(selectionProvider(chatId), (ids) => ids.size > 0)
  const isSelected = useWatch(selectionProvider(chatId), (ids) => ids.has(message.id))

  const toggle = () => selection.toggle(message.id)
  const press = (event: KeyboardEvent) => {
    const act = { Enter: toggle, ' ': toggle, Escape: () => selection.end() }[event.key]
    if (!act) return
    event.preventDefault()
    event.stopPropagation()
    act()
  }
  return (
    // biome-ignore lint/a11y: the tick tells what it is, and the message takes the keys
    <div
      className={isSelecting ? styles.row : undefined}
      data-selected={isSelected}
      onClick={isSelecting ? toggle : undefined}
      onKeyDownCapture={isSelecting ? press : undefined}
    >
      {isSelecting && (
        <RoundTick
          type="checkbox"
          aria-label={messagePreview(message)}
          tabIndex={-1}
          checked={isSelected}
          readOnly
        />
      )}
      <div className={isSelecting ? styles.message : undefined}>{children}</div>
    </div>
  )
}
