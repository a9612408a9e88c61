import { useNotifier, useWatch } from '@/core/container/react'
import CheckIcon from '~icons/ic/round-check'
import WarningIcon from '~icons/ic/round-priority-high'
import { useConversation } from '../ConversationScope'
import styles from './TopToasts.module.css'
import { topToastsProvider } from './topToastsProvider'

const icons = { done: <CheckIcon />, refused: <WarningIcon /> }

export function TopToasts() {
  const { chatId } = useConversation()
  const toasts = useWatch(topToastsProvider(chatId))
  const holder = useNotifier(topToastsProvider(chatId))
  return (
    <div role="status">
      {toasts.map(({ id, message, kind }) => (
        <div key={id} className={styles.toast} onAnimationEnd={() => holder.remove(id)}>
          <span className={styles[kind]}>{icons[kind]}</span>
          {message}
        </div>
      ))}
    </div>
  )
}
