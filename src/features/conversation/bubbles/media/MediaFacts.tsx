import type { MessageItem } from '@/domain/messages/MessageItem'
import { DeliveryStatus } from '../parts/DeliveryStatus'
import { SentAt } from '../parts/MessageFacts'
import styles from './MediaFacts.module.css'

/** On the lower edge of a picture: when it was sent and how far it got. */
export function MediaFacts({ message }: { message: MessageItem }) {
  return (
    <div className={styles.facts}>
      <SentAt time={message.createdAt} />
      <DeliveryStatus message={message} />
    </div>
  )
}
