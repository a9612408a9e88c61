import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { MessageItem } from '@/domain/messages/MessageItem'
import RefreshIcon from '~icons/ic/round-refresh'
import { useMessageActions } from '../BubbleScope'
import styles from './ResendButton.module.css'

/** Below an own message that did not arrive, with the reason when it is known. */
export function ResendButton({ message }: { message: MessageItem }) {
  useLanguage()
  const actions = useMessageActions()
  const { isMe, status, failure } = message
  if (!isMe || status !== 'failed' || !actions) return null
  const label = localized({ zhCN: '重新发送', zhTW: '重新傳送', en: 'Resend' })
  return (
    <button type="button" className={styles.button} onClick={() => actions.resend(message)}>
      <RefreshIcon />
      {[failure, label].filter(Boolean).join(' · ')}
    </button>
  )
}
