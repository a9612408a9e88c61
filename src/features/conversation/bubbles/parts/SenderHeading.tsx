import { ColoredNameWidget } from '@/shared/widgets/names/ColoredNameWidget'
import { EmojiStatusWidget } from '@/shared/widgets/names/EmojiStatusWidget'
import type { MessageBubbleProps } from '../MessageBubble'
import styles from './SenderHeading.module.css'
import { senderColor } from './senderColor'
import { useOpenSenderProfile } from './useOpenSenderProfile'

/** Who wrote the message, where several people write. */
export function SenderHeading(props: MessageBubbleProps) {
  const { senderId, senderName, senderNicknameColor, senderEmojiAvatar } = props.message
  const openProfile = useOpenSenderProfile(props)
  return (
    <button
      type="button"
      className={styles.heading}
      style={{ color: senderColor(senderId) }}
      disabled={!openProfile}
      onClick={openProfile}
    >
      <ColoredNameWidget text={senderName} nameColor={senderNicknameColor} maxLines={1} />
      <EmojiStatusWidget emoji={senderEmojiAvatar} size={14} />
    </button>
  )
}
