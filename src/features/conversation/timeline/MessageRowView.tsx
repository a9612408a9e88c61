import type { ReactNode } from 'react'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { todayProvider } from '@/core/utils/todayProvider'
import { recallNotice } from '@/domain/messages/texts/recallNotice'
import { resolveSystemMessageText } from '@/domain/messages/texts/resolveSystemMessageText'
import { useBubbleLook } from '../bubbles/BubbleScope'
import { MessageBubble } from '../bubbles/MessageBubble'
import { useConversation } from '../ConversationScope'
import { Selectable } from '../selection/Selectable'
import { dateDividerText } from './dateDividerText'
import { highlightProvider } from './highlightProvider'
import styles from './MessageRowView.module.css'
import type { MessageRow } from './messageRows'

/** One message of the timeline, with the day above it when it is the first of that day. */
export function MessageRowView({ row }: { row: MessageRow }) {
  const { message, startsDay } = row
  return (
    <div className={styles.row}>
      {startsDay && <DateDivider time={message.createdAt} />}
      {message.isDeleted || message.type === 'system' ? (
        <Notice row={row} />
      ) : (
        <Selectable message={message}>
          <Highlight id={row.id}>
            <MessageBubble row={row} />
          </Highlight>
        </Selectable>
      )}
    </div>
  )
}

function DateDivider({ time }: { time: Date }) {
  useLanguage()
  const today = useWatch(todayProvider)
  return (
    <div className={styles.day}>
      <time className={styles.pill} dateTime={time.toISOString()}>
        {dateDividerText(time, today)}
      </time>
    </div>
  )
}

/** What the server tells about the conversation, and what stands for a recalled message. */
function Notice({ row: { message } }: { row: MessageRow }) {
  useLanguage()
  const { chatType } = useConversation()
  const { account } = useBubbleLook()
  const text = message.isDeleted ? recallNotice(message, account, chatType) : message.content
  return (
    <div className={styles.notice}>
      <span className={styles.pill}>
        {resolveSystemMessageText(text, { currentUserId: account })}
      </span>
    </div>
  )
}

/** Marks the message to which the user has been taken, without drawing it again. */
function Highlight({ id, children }: { id: string; children: ReactNode }) {
  const { chatId } = useConversation()
  const isHighlighted = useWatch(highlightProvider(chatId), (shown) => shown === id)
  return <div className={isHighlighted ? styles.highlighted : styles.message}>{children}</div>
}
