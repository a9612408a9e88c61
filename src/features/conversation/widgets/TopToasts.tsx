import CheckIcon from '~icons/ic/round-check'
import { useNotifier, useWatch } from '../../../core/container/react'
import { topToastsProvider } from '../providers/topToastsProvider'
import { useConversation } from './ConversationScope'
import styles from './TopToasts.module.css'

export function TopToasts() {
  const { chatId } = useConversation()
  const toasts = useWatch(topToastsProvider(chatId))
  const holder = useNotifier(topToastsProvider(chatId))
  return (
    <div role="status">
      {toasts.map(({ id, message }) => (
        <div key={id} className={styles.toast} onAnimationEnd={() => holder.remove(id)}>
          <span className={styles.mark}>
            <CheckIcon />
          </span>
          {message}
        </div>
      ))}
    </div>
  )
}
