import { useWatch } from '@/core/container/react'
import type { ChatCountdown } from '@/domain/messages/ChatCountdown'
import { secondsLeftProvider } from '@/domain/messages/secondsLeftProvider'
import styles from './CountdownBubble.module.css'
import { CountdownFace } from './countdown/CountdownFace'
import type { BubbleProps } from './MessageBubble'
import { BareFacts } from './parts/BareFacts'
import { ReplyPreview } from './parts/ReplyPreview'

interface Props extends BubbleProps {
  countdown: ChatCountdown
}

/** A card that counts down, in step for everybody, from when its message was sent. */
export function CountdownBubble({ countdown, row: { message } }: Props) {
  const { seconds } = countdown
  const sentAt = message.createdAt.getTime()
  const left = useWatch(secondsLeftProvider({ sentAt, seconds }))
  return (
    <>
      {message.replyTo && (
        <div className={styles.quote}>
          <ReplyPreview message={message} reply={message.replyTo} />
        </div>
      )}
      <CountdownFace countdown={countdown} left={left} />
      <BareFacts message={message} />
    </>
  )
}
