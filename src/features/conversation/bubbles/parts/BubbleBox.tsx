import type { ReactNode } from 'react'
import type { MessageBubbleProps } from '../MessageBubble'
import styles from './BubbleBox.module.css'
import { DeliveryStatus } from './DeliveryStatus'
import { Edited, SentAt } from './MessageFacts'
import { ReplyPreview } from './ReplyPreview'

type Props = Pick<MessageBubbleProps, 'message' | 'isSelfChat' | 'onReplyTap'> & {
  children: ReactNode
}

/** Words in a bubble, and below it when they were sent and how far they got. */
export function BubbleBox({ message, isSelfChat, onReplyTap, children }: Props) {
  const { replyTo, isEdited, createdAt } = message
  return (
    <>
      <div className={styles.box}>
        {replyTo && <ReplyPreview reply={replyTo} isMine={message.isMe} onTap={onReplyTap} />}
        {children}
      </div>
      <div className={styles.facts}>
        {isEdited && <Edited />}
        <DeliveryStatus message={message} isSelfChat={isSelfChat} />
        <SentAt time={createdAt} />
      </div>
    </>
  )
}
