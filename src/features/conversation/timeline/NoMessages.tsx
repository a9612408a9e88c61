import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { historyProvider } from '@/domain/messages/historyProvider'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { useConversation } from '../ConversationScope'
import styles from './NoMessages.module.css'

/** In the place of the messages while there are none. A new conversation shows its background alone. */
export function NoMessages() {
  useLanguage()
  const { chatId, chatType } = useConversation()
  const status = useWatch(historyProvider(chatId), ({ newest }) => newest)
  const messages = useNotifier(messageListProvider(chatId))
  const role = useWatch(chatDetailProvider(chatId), ({ value }) => value?.myRole)
  const isStranger = chatType !== 'private' && role === ChatRole.none
  if (status === 'ready' || isStranger) {
    return <div className={styles.area} role="log" aria-label={text('no_messages')} />
  }
  return (
    <div className={styles.area}>
      <div className={styles.card}>
        {status === 'loading' ? (
          <LoadingState />
        ) : (
          <ErrorState
            message={text('network_error')}
            onRetry={() => void messages.loadMessages()}
          />
        )}
      </div>
    </div>
  )
}
