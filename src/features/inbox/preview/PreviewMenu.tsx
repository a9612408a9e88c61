import type { ReactNode } from 'react'
import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { hapticTick } from '@/platform/haptics'
import DeleteIcon from '~icons/ic/outline-delete'
import ReadIcon from '~icons/ic/outline-mark-chat-read'
import UnreadIcon from '~icons/ic/outline-mark-chat-unread'
import UnmuteIcon from '~icons/ic/outline-notifications-active'
import MuteIcon from '~icons/ic/outline-notifications-off'
import UnpinIcon from '~icons/ic/outline-push-pin'
import PinIcon from '~icons/ic/round-push-pin'
import { chatActionTexts } from '../row/chatActionTexts'
import type { SwipeAction } from '../row/SwipeAction'
import styles from './PreviewMenu.module.css'

interface Props {
  chat: ChatItem
  onChoose: (action: SwipeAction) => void
}

/** What can be done with the conversation as it is now: a message may have come since it was held. */
export function PreviewMenu({ chat, onChoose }: Props) {
  const row = useWatch(chatListProvider, (list) => list.allChats.find(({ id }) => id === chat.id))
  const { unreadCount, isPinned, isMuted } = row ?? chat
  const entry = (action: SwipeAction, icon: ReactNode, label: string) => (
    <button
      key={action}
      type="button"
      className={action === 'delete' ? styles.destructive : styles.entry}
      onClick={() => {
        hapticTick('selection')
        onChoose(action)
      }}
    >
      {label}
      {icon}
    </button>
  )
  return (
    <div className={styles.menu}>
      {unreadCount > 0
        ? entry('read', <ReadIcon />, localized(markRead))
        : entry('read', <UnreadIcon />, localized(markUnread))}
      {isPinned
        ? entry('pin', <UnpinIcon />, localized(chatActionTexts.unpin))
        : entry('pin', <PinIcon />, localized(chatActionTexts.pin))}
      {isMuted
        ? entry('mute', <UnmuteIcon />, localized(chatActionTexts.unmute))
        : entry('mute', <MuteIcon />, localized(chatActionTexts.mute))}
      {entry('delete', <DeleteIcon />, localized(chatActionTexts.delete))}
    </div>
  )
}

const markRead = { zhCN: '标记为已读', zhTW: '標記為已讀', en: 'Mark as Read' }
const markUnread = { zhCN: '标记为未读', zhTW: '標記為未讀', en: 'Mark as Unread' }
