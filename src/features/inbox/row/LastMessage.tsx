import type { ComponentType, SVGProps } from 'react'
import { localized } from '@/core/i18n/localized'
import { isolated } from '@/core/utils/writingDirection'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { kindFacts, type MessageItemType } from '@/domain/kinds/messageKinds'
import ContactIcon from '~icons/ic/outline-contact-page'
import CallIcon from '~icons/ic/round-call'
import FileIcon from '~icons/ic/round-description'
import StickerIcon from '~icons/ic/round-emoji-emotions'
import LocationIcon from '~icons/ic/round-location-on'
import VoiceIcon from '~icons/ic/round-mic'
import PhotoIcon from '~icons/ic/round-photo'
import VideoIcon from '~icons/ic/round-videocam'
import styles from './LastMessage.module.css'
import { MessageText } from './MessageText'
import { PendingChip } from './PendingChip'

const icons: Partial<Record<MessageItemType, ComponentType<SVGProps<SVGSVGElement>>>> = {
  image: PhotoIcon,
  video: VideoIcon,
  voice: VoiceIcon,
  file: FileIcon,
  sticker: StickerIcon,
  location: LocationIcon,
  contact: ContactIcon,
  call: CallIcon,
}

interface Props {
  chat: ChatItem
  typingText?: string
  hasPendingRequest: boolean
}

/** The second line of a row: who is typing, else what was written last. */
export function LastMessage({ chat, typingText, hasPendingRequest }: Props) {
  if (typingText) return <span className={styles.typing}>{typingText}</span>
  const Icon = chat.lastMessageType && icons[chat.lastMessageType]
  const sender = chat.type === 'group' ? chat.lastMessageSender?.trim() : undefined
  return (
    <span className={styles.message}>
      {hasPendingRequest && <PendingChip count={chat.pendingRequestCount} />}
      {Icon && <Icon className={styles.icon} />}
      <MessageText prefix={sender ? `${isolated(sender)}: ` : ''} text={wordsOf(chat)} />
    </span>
  )
}

/** An icon stands beside the kind's own label. */
function wordsOf({ lastMessage = '', lastMessageType: type }: ChatItem): string {
  if (!type || !icons[type]) return lastMessage
  const { label, labelInInbox = label } = kindFacts(type)
  return labelInInbox ? localized(labelInInbox) : lastMessage
}
