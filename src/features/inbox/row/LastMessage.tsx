import type { ComponentType, SVGProps } from 'react'
import { localized, type Texts } from '@/core/i18n/localized'
import type { ChatItem, MessageContentType } from '@/domain/chats/ChatItem'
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

interface Kind {
  readonly Icon: ComponentType<SVGProps<SVGSVGElement>>
  readonly label: Texts
}

const kinds: Partial<Record<MessageContentType, Kind>> = {
  photo: { Icon: PhotoIcon, label: { zhCN: '[图片]', zhTW: '[圖片]', en: '[Photo]' } },
  video: { Icon: VideoIcon, label: { zhCN: '[视频]', zhTW: '[影片]', en: '[Video]' } },
  voice: { Icon: VoiceIcon, label: { zhCN: '[语音]', zhTW: '[語音]', en: '[Voice]' } },
  file: { Icon: FileIcon, label: { zhCN: '[文件]', zhTW: '[檔案]', en: '[File]' } },
  sticker: { Icon: StickerIcon, label: { zhCN: '[表情]', zhTW: '[表情]', en: '[Sticker]' } },
  location: { Icon: LocationIcon, label: { zhCN: '[位置]', zhTW: '[位置]', en: '[Location]' } },
  contact: {
    Icon: ContactIcon,
    label: { zhCN: '[联系人名片]', zhTW: '[聯絡人名片]', en: '[Contact Card]' },
  },
  call: { Icon: CallIcon, label: { zhCN: '[通话]', zhTW: '[通話]', en: '[Call]' } },
}

interface Props {
  chat: ChatItem
  typingText?: string
  hasPendingRequest: boolean
}

/** The second line of a row: who is typing, else what was written last. */
export function LastMessage({ chat, typingText, hasPendingRequest }: Props) {
  if (typingText) return <span className={styles.typing}>{typingText}</span>
  const kind = chat.lastMessageType && kinds[chat.lastMessageType]
  const sender = chat.type === 'group' ? chat.lastMessageSender?.trim() : undefined
  return (
    <span className={styles.message}>
      {hasPendingRequest && <PendingChip count={chat.pendingRequestCount} />}
      {kind && <kind.Icon className={styles.icon} />}
      <MessageText
        prefix={sender ? `${sender}: ` : ''}
        text={kind ? localized(kind.label) : (chat.lastMessage ?? '')}
      />
    </span>
  )
}
