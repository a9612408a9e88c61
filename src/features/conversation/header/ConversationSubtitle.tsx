import { useWatch } from '@/core/container/react'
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
        {chat.memberCount} {text('subscribers')}
      </span>
    )
  }
  return (
    <span className={styles.people}>
      {chat.memberCount} {text('members')}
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
