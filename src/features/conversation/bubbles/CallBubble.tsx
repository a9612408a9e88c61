import { useLanguage } from '@/core/i18n/languageProvider'
import { Excerpt } from '@/shared/widgets/Excerpt'
import CallIcon from '~icons/ic/round-call'
import MissedIcon from '~icons/ic/round-phone-missed'
import VideoIcon from '~icons/ic/round-videocam'
import NoVideoIcon from '~icons/ic/round-videocam-off'
import { useMessageActions } from './BubbleScope'
import styles from './CallBubble.module.css'
import { readCallRecord } from './call/readCallRecord'
import type { BubbleProps } from './MessageBubble'
import { DeliveryStatus } from './parts/DeliveryStatus'
import { SentAt } from './parts/MessageFacts'

/** How a call went. A tap on it, as on the whole message, calls again. */
export function CallBubble({ row: { message } }: BubbleProps) {
  useLanguage()
  const isPicked = useMessageActions() === undefined
  const { isVideo, words, isMissed } = readCallRecord(message.content, message.isMe)
  const [Answered, Missed] = isVideo ? [VideoIcon, NoVideoIcon] : [CallIcon, MissedIcon]
  return (
    <button type="button" className={styles.bubble} disabled={isPicked}>
      <span className={isMissed ? styles.missed : styles.answered}>
        {isMissed ? <Missed /> : <Answered />}
      </span>
      <span className={styles.words}>
        <Excerpt className={styles.record} text={words} />
        <SentAt time={message.createdAt} />
      </span>
      <span className={styles.status}>
        <DeliveryStatus message={message} />
      </span>
    </button>
  )
}
