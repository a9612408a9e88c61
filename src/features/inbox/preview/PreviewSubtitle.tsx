import type { ComponentProps } from 'react'
import { useWatch } from '@/core/container/react'
import { fill, localized } from '@/core/i18n/localized'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { RelativeTime } from '@/shared/widgets/RelativeTime'
import { lastSeenLabel } from './lastSeenLabel'
import styles from './PreviewSubtitle.module.css'
import { peerStatusProvider } from './peerStatusProvider'

/** Whether the other person is here, or how many people are. */
export function PreviewSubtitle({ chat }: { chat: ChatItem }) {
  const { type, memberCount, peerUserId, peerUuid } = chat
  if (type !== 'private') {
    if (memberCount === 0) return null
    const people = type === 'group' ? members : subscribers
    return <span className={styles.line}>{fill(localized(people), { count: memberCount })}</span>
  }
  const peer = peerUserId ?? peerUuid
  return peer ? <Presence peer={peer} chat={chat} /> : <LastWritten chat={chat} />
}

function Presence({ peer, chat }: { peer: string; chat: ChatItem }) {
  const status = useWatch(peerStatusProvider(peer)).value
  if (status?.isOnline) return <span className={styles.online}>{localized(online)}</span>
  if (!status?.lastSeen) return <LastWritten chat={chat} />
  return <LastSeen time={status.lastSeen} words={lastSeenLabel} />
}

const LastWritten = ({ chat }: { chat: ChatItem }) => (
  <LastSeen time={chat.lastMessageTime} words={() => chat.time} />
)

function LastSeen(when: ComponentProps<typeof RelativeTime>) {
  return (
    <span className={styles.line}>
      {localized(lastSeen)} <RelativeTime {...when} />
    </span>
  )
}

const members = {
  zhCN: '{count} 位成员',
  zhTW: '{count} 位成員',
  en: '{count} {count:member|members}',
}
const subscribers = {
  zhCN: '{count} 位订阅者',
  zhTW: '{count} 位訂閱者',
  en: '{count} {count:subscriber|subscribers}',
}
const online = { zhCN: '在线', zhTW: '在線', en: 'Online' }
const lastSeen = { zhCN: '最近上线于', zhTW: '最近上線於', en: 'Last seen' }
