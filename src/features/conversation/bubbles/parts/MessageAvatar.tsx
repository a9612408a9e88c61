import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { pressHandlers } from '@/shared/utils/pressHandlers'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { useBubbleLook, useMessageActions } from '../BubbleScope'
import type { BubbleProps } from '../MessageBubble'
import styles from './MessageAvatar.module.css'

const SIZE = 44

// The message itself says whose it is: screen readers and the Tab key pass these pictures over.

/** Leads to the profile; a long press to what can be done with this person. */
export function SenderAvatar({ row: { message, avatar } }: BubbleProps) {
  const { senderId, senderName, senderAvatar } = message
  const { canOpenProfile } = useBubbleLook()
  const actions = useMessageActions()
  const act = () => {
    GlobalHaptics.medium()
    actions?.openSenderActions(message)
  }
  const press = actions && act
  return (
    <button
      type="button"
      className={styles.avatar}
      aria-hidden
      tabIndex={-1}
      onClick={() => canOpenProfile && actions?.openSenderProfile(message)}
      {...pressHandlers(press, press)}
    >
      <AvatarWidget
        name={senderName}
        avatarUrl={avatar ?? senderAvatar}
        userId={senderId}
        size={SIZE}
      />
    </button>
  )
}

export function OwnAvatar({ message }: { message: MessageItem }) {
  const look = useBubbleLook()
  const actions = useMessageActions()
  const name = look.ownName || message.senderName
  return (
    <button
      type="button"
      className={styles.avatar}
      aria-hidden
      tabIndex={-1}
      onClick={() => actions?.openOwnProfile()}
    >
      <AvatarWidget name={name} avatarUrl={look.ownAvatar} userId={message.senderId} size={SIZE} />
    </button>
  )
}
