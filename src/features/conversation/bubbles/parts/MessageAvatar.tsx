import { hapticTick } from '../../../../platform/haptics'
import { AvatarWidget } from '../../../../shared/widgets/avatar/AvatarWidget'
import type { MessageBubbleProps } from '../MessageBubble'
import { pressHandlers } from '../pressHandlers'
import styles from './MessageAvatar.module.css'
import { useOpenSenderProfile } from './useOpenSenderProfile'

/** Leads to the profile; a long press to what can be done with this person. */
export function SenderAvatar(props: MessageBubbleProps) {
  const { message, onAvatarLongPress } = props
  const act = () => {
    hapticTick('medium')
    onAvatarLongPress?.(message.senderId, message.senderName)
  }
  const press = onAvatarLongPress && act
  return (
    <button
      type="button"
      className={styles.avatar}
      aria-label={message.senderName}
      onClick={useOpenSenderProfile(props)}
      {...pressHandlers(press, press)}
    >
      <Picture {...props} />
    </button>
  )
}

export function OwnAvatar(props: MessageBubbleProps) {
  return (
    <button
      type="button"
      className={styles.avatar}
      aria-label={props.message.senderName}
      onClick={props.onOwnAvatarTap}
    >
      <Picture {...props} />
    </button>
  )
}

function Picture({ message, avatarUrl }: MessageBubbleProps) {
  const { senderId, senderName, senderAvatar } = message
  return (
    <AvatarWidget
      name={senderName}
      avatarUrl={avatarUrl ?? senderAvatar}
      userId={senderId}
      size={44}
    />
  )
}
