import type { ReactNode } from 'react'
import type { MessageItem } from '@/domain/messages/MessageItem'
import styles from './BubbleBox.module.css'
import { DeliveryStatus } from './DeliveryStatus'
import { Edited, SentAt } from './MessageFacts'
import { ReplyPreview } from './ReplyPreview'

interface Props {
  message: MessageItem
  children: ReactNode
}

/** Words in a bubble, and below it when they were sent and how far they got. */
export function BubbleBox({ message, children }: Props) {
  const { isEdited, createdAt } = message
  return (
    <div className={styles.words}>
      <div className={styles.box}>
        {message.replyTo && <ReplyPreview message={message} reply={message.replyTo} />}
        {children}
      </div>
      <div className={styles.facts}>
        {isEdited && <Edited />}
        <DeliveryStatus message={message} />
        <SentAt time={createdAt} />
      </div>
    </div>
  )
}
