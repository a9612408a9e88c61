import { type CSSProperties, memo } from 'react'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { BurnLockedBubble } from './BurnLockedBubble'
import { bubbleLook } from './bubbleLook'
import { kindBubbles } from './kindBubbles'
import styles from './MessageBubble.module.css'
import { BurnCountdown } from './parts/BurnCountdown'
import { OwnAvatar, SenderAvatar } from './parts/MessageAvatar'
import { Reactions } from './parts/Reactions'
import { ResendButton } from './parts/ResendButton'
import { SenderHeading } from './parts/SenderHeading'
import { type PressPoint, pressHandlers } from './pressHandlers'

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
  /** What others call the user: a message that is being sent only says "Me". */
  ownName?: string
  /** Shown in place of the picture that the message brought. */
  avatarUrl?: string
  isGroup: boolean
  /** A tap on somebody's picture or name opens their profile. */
  canOpenProfile: boolean
  fontSize: number
  isSelfChat: boolean
}

/** One message with everything around it. Its inner parts take their colours from the frame. */
export const MessageBubble = memo(function MessageBubble(props: MessageBubbleProps) {
  const { message, isFirstInGroup, isLastInGroup, showSenderName, isGroup } = props
  const { isMe, reactions } = message
  const classes = [
    isMe ? styles.mine : styles.other,
    isFirstInGroup && styles.first,
    isLastInGroup && styles.last,
  ]
  return (
    <div className={classes.filter(Boolean).join(' ')} style={frameStyle(props)}>
      {!isMe && <SenderAvatar {...props} />}
      {/* biome-ignore lint/a11y: a message is no button; what it holds can be reached by the keyboard */}
      <div
        className={styles.column}
        onClick={props.onTap}
        onDoubleClick={props.onDoubleTap}
        {...pressHandlers(props.onLongPressStart, props.onSecondaryTapDown)}
      >
        {showSenderName && !isMe && (isGroup || isFirstInGroup) && <SenderHeading {...props} />}
        <Content {...props} />
        <ResendButton {...props} />
        {reactions.length > 0 && <Reactions reactions={reactions} />}
      </div>
      {isMe && <OwnAvatar {...props} />}
    </div>
  )
})

function Content(props: MessageBubbleProps) {
  const { message } = props
  if (message.burnAfterRead && message.burnLocked && !message.isMe) {
    return <BurnLockedBubble message={message} />
  }
  const KindBubble = kindBubbles[message.type]
  return (
    <>
      <KindBubble {...props} />
      <BurnCountdown message={message} />
    </>
  )
}

function frameStyle(props: MessageBubbleProps): CSSProperties & Record<`--${string}`, string> {
  const { isMe } = props.message
  const background = isMe ? props.outgoingColor : props.incomingColor
  const { text, link, meta } = bubbleLook(background, isMe)
  return {
    '--bubble': background,
    '--bubble-text': text,
    '--bubble-meta': meta,
    '--link': link,
    '--message-size': `${props.fontSize}px`,
  }
}
