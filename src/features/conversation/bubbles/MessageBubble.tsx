import type { MessageItem } from '../../messages/models/MessageItem'
import styles from './MessageBubble.module.css'

/** Where a finger or the mouse is, in the window. */
export interface PressPoint {
  readonly x: number
  readonly y: number
}

export interface MessageBubbleProps {
  /** False where messages are only picked. */
  interactive: boolean
  message: MessageItem
  isFirstInGroup: boolean
  isLastInGroup: boolean
  showSenderName: boolean
  onTap?: () => void
  onLongPressStart?: (at: PressPoint) => void
  onSecondaryTapDown?: (at: PressPoint) => void
  onDoubleTap?: () => void
  onReplyTap?: () => void
  outgoingColor: string
  incomingColor: string
  onAvatarLongPress?: (senderId: string, senderName: string) => void
  onOwnAvatarTap?: () => void
  onResend?: () => void
  /** Shown in place of the picture that the message brought. */
  avatarUrl?: string
  isGroup: boolean
  /** A tap on somebody's picture or name opens their profile. */
  canOpenProfile: boolean
  fontSize: number
  isSelfChat: boolean
}

export function MessageBubble(props: MessageBubbleProps) {
  const { message, outgoingColor, incomingColor, fontSize, onTap } = props
  const background = message.isMe ? outgoingColor : incomingColor
  return (
    // biome-ignore lint/a11y: replaced by the real bubble
    <div className={message.isMe ? styles.mine : styles.other} onClick={onTap}>
      <span className={styles.bubble} style={{ background, fontSize }}>
        {message.content}
      </span>
    </div>
  )
}
