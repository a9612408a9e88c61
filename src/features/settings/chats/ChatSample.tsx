import { useWatch } from '@/core/container/react'
import { chatAppearanceProvider } from '@/domain/appearance/chatAppearanceProvider'
import type { Room } from '@/domain/appearance/roomChoice'
import { ChatBackgroundWidget } from '@/shared/widgets/chatBackground/ChatBackgroundWidget'
import styles from './ChatSample.module.css'

interface Props {
  room: Room | undefined
  height: number
  /** From the other person and from the user, in turns. */
  messages: readonly string[]
}

/** A few messages in the colours that are chosen now. */
export function ChatSample({ room, height, messages }: Props) {
  const { background, bubbles } = useWatch(chatAppearanceProvider(room))
  return (
    <div className={styles.stage}>
      <div className={styles.sample} style={{ minHeight: height }}>
        <ChatBackgroundWidget background={background} />
        {messages.map((message, index) => (
          <span
            key={message}
            className={index % 2 ? styles.mine : styles.other}
            style={{ background: index % 2 ? bubbles.outgoing : bubbles.incoming }}
          >
            {message}
          </span>
        ))}
      </div>
    </div>
  )
}
