import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { useBackGuard } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { IconButton } from '@/shared/widgets/IconButton'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import DeleteIcon from '~icons/ic/outline-delete'
import CloseIcon from '~icons/ic/round-close'
import ForwardIcon from '~icons/ic/round-shortcut'
import { useConversation } from '../ConversationScope'
import { conversationProvider } from '../conversationProvider'
import { canBePassedOn } from '../messageMenu/messageRules'
import { forwardMessages } from './forwardMessages'
import styles from './SelectionBar.module.css'
import { selectionProvider } from './selectionProvider'

/** What can be done with the selected messages. It stands in the composer's place. */
export function SelectionBar() {
  useLanguage()
  const { chatId } = useConversation()
  const container = useContainer()
  const selection = useNotifier(selectionProvider(chatId))
  const ids = useWatch(selectionProvider(chatId))
  const newestFirst = useWatch(messageListProvider(chatId)).filter(({ id }) => ids.has(id))
  const count = newestFirst.length
  const canForward = newestFirst.every(canBePassedOn)
  useBackGuard(() => {
    selection.end()
    return true
  })

  const forward = async () => {
    const isSent = await forwardMessages(container, chatId, newestFirst.toReversed())
    if (isSent) selection.end()
  }
  const remove = async () => {
    const guard = container.notifier(conversationProvider(chatId)).captureChat()
    const isSure = await showActionSheet({
      title: text('delete_selected_messages', { count }),
      message: text('delete_selected_messages_desc'),
      actions: [{ label: text('delete'), destructive: true, onTap: () => true }],
    })
    if (!isSure || guard.stale) return
    selection.end()
    const messages = container.notifier(messageListProvider(chatId))
    void messages.deleteMessages(newestFirst.map(({ id }) => id))
  }
  return (
    <div className={styles.bar}>
      <Button look="text" icon={<CloseIcon />} onClick={() => selection.end()}>
        {text('cancel')}
      </Button>
      <span className={styles.count} role="status">
        {text('selected_messages_count', { count })}
      </span>
      <IconButton
        className={styles.forward}
        icon={<ForwardIcon />}
        label={text('forward')}
        title={text('forward')}
        disabled={count === 0 || !canForward}
        onClick={() => void forward()}
      />
      <IconButton
        className={styles.delete}
        icon={<DeleteIcon />}
        label={text('delete')}
        title={text('delete')}
        disabled={count === 0}
        onClick={() => void remove()}
      />
    </div>
  )
}
