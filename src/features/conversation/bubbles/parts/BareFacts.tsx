import type { MessageItem } from '@/domain/messages/MessageItem'
import styles from './BareFacts.module.css'
import { DeliveryStatus } from './DeliveryStatus'
import { Edited, SentAt } from './MessageFacts'

/** Below what stands without a bubble: when it was sent and how far it got. */
export function BareFacts({ message }: { message: MessageItem }) {
  return (
    <div className={styles.facts}>
      {message.isEdited && <Edited />}
      <SentAt time={message.createdAt} />
      <DeliveryStatus message={message} />
    </div>
  )
}
