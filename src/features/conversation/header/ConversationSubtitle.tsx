import { useWatch } from '@/core/container/react'
import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { Chat } from '@/domain/chatService/models/Chat'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { useConversation } from '../ConversationScope'
import styles from './ConversationHeader.module.css'
import { typingProvider } from './typingProvider'

/** Who is typing, else how many people are here. */
export function ConversationSubtitle({ isSelf }: { isSelf: boolean }) {
  const { chatId, chatType } = useConversation()
  const typist = useWatch(typingProvider(chatId)).at(-1)
  const detail = useWatch(chatDetailProvider(chatId))
  if (typist !== undefined && !isSelf) {
    const line = chatType === 'private' ? text('typing') : `${typist} ${text('typing')}`
    return <span className={styles.typing}>{line}</span>
  }
  if (chatType === 'private') return null
  if (detail.value) return <People chat={detail.value} />
  return detail.status === 'loading' ? (
    <span className={styles.people}>{text('loading')}</span>
  ) : null
}

function People({ chat }: { chat: Chat }) {
  const { chatType } = useConversation()
  const showsOnline = useWatch(systemSettingsProvider).value?.groupOnlineCountEnabled !== false
  if (chatType === 'channel') {
    return (
      <span className={styles.people}>
        {fill(localized(subscribers), { count: chat.memberCount })}
      </span>
    )
  }
  return (
    <span className={styles.people}>
      {fill(localized(members), { count: chat.memberCount })}
      {showsOnline && chat.showsOnlineCount && chat.onlineCount > 0 && (
        <>
          {', '}
          <span className={styles.online}>
            {chat.onlineCount} {text('online')}
          </span>
        </>
      )}
    </span>
  )
}

const members = {
  zhCN: '{count} 成员',
  zhTW: '{count} 成員',
  en: '{count} {count:Member|Members}',
}
const subscribers = {
  zhCN: '{count} 订阅者',
  zhTW: '{count} 訂閱者',
  en: '{count} {count:Subscriber|Subscribers}',
}
