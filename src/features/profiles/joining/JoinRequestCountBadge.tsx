import { useWatch } from '@/core/container/react'
import { joinRequestsProvider } from '@/domain/chats/joinRequestsProvider'
import styles from './JoinRequestCountBadge.module.css'
import { waitingText } from './waitingText'

/** At the end of the row that leads to the requests: how many wait. */
export function JoinRequestCountBadge({ chatId }: { chatId: string }) {
  const count = useWatch(joinRequestsProvider(chatId)).value?.length ?? 0
  return count > 0 && <span className={styles.badge}>{waitingText(count)}</span>
}
