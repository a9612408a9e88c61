import { useNotifier, useWatch } from '@/core/container/react'
import CheckIcon from '~icons/ic/round-check'
import { useConversation } from '../ConversationScope'
import styles from './TopToasts.module.css'
import { topToastsProvider } from './topToastsProvider'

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
