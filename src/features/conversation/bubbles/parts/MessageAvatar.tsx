import { hapticTick } from '@/platform/haptics'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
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
      <Picture {...props} name={props.message.senderName} />
    </button>
  )
}

export function OwnAvatar(props: MessageBubbleProps) {
  const name = props.ownName || props.message.senderName
  return (
    <button
      type="button"
      className={styles.avatar}
      aria-label={name}
      onClick={props.onOwnAvatarTap}
    >
      <Picture {...props} name={name} />
    </button>
  )
}

function Picture({ message, avatarUrl, name }: MessageBubbleProps & { name: string }) {
  const { senderId, senderAvatar } = message
  return (
    <AvatarWidget name={name} avatarUrl={avatarUrl ?? senderAvatar} userId={senderId} size={44} />
  )
}
