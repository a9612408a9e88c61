import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { historyProvider } from '@/domain/messages/historyProvider'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { Spinner } from '@/shared/widgets/Spinner'
import RefreshIcon from '~icons/ic/round-refresh'
import { useConversation } from '../ConversationScope'
import styles from './OlderMessages.module.css'

/** Above the oldest message, as long as the server has older ones. Its height never changes. */
export function OlderMessages() {
  useLanguage()
  const { chatId } = useConversation()
  const messages = useNotifier(messageListProvider(chatId))
  const { newest, older, hasMore } = useWatch(historyProvider(chatId))

  if (!hasMore) return null
  const hasFailed = newest === 'failed' || older === 'failed'
  const tryAgain = () =>
    void (newest === 'failed' ? messages.loadMessages() : messages.loadMoreMessages())
  return (
    <div className={styles.place}>
      {hasFailed ? (
        <button type="button" className={styles.retry} onClick={tryAgain}>
          <RefreshIcon />
          {`${text('loading_failed')} · ${text('retry')}`}
        </button>
      ) : (
        <span key={older} className={styles.wait}>
          <Spinner />
        </span>
      )}
    </div>
  )
}
