import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import AddIcon from '~icons/ic/outline-add-circle-outline'
import HourglassIcon from '~icons/ic/round-hourglass-top'
import { useConversation } from '../ConversationScope'
import styles from './JoinBar.module.css'
import { useJoinHere } from './useJoinHere'

/** In place of the input, for who is not a member. */
export function JoinBar() {
  useLanguage()
  const { chatType } = useConversation()
  const join = useJoinHere()
  return (
    <button type="button" className={styles.join} onClick={() => void join()}>
      <AddIcon />
      {text(chatType === 'channel' ? 'join_channel' : 'join_group')}
    </button>
  )
}

/** In place of the input, while an admin has not yet decided. */
export function PendingRequestBar() {
  useLanguage()
  return (
    <p className={styles.pending}>
      <HourglassIcon />
      {text('pending_request_submitted')}
    </p>
  )
}
