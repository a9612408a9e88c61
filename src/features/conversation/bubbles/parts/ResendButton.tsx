import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import RefreshIcon from '~icons/ic/round-refresh'
import type { MessageBubbleProps } from '../MessageBubble'
import styles from './ResendButton.module.css'

/** Below an own message that did not arrive, with the reason when it is known. */
export function ResendButton({
  message,
  onResend,
}: Pick<MessageBubbleProps, 'message' | 'onResend'>) {
  useLanguage()
  const { isMe, status, videoFailure } = message
  if (!isMe || status !== 'failed' || !onResend) return null
  const label = localized({ zhCN: '重新发送', zhTW: '重新傳送', en: 'Resend' })
  return (
    <button type="button" className={styles.button} onClick={onResend}>
      <RefreshIcon />
      {[videoFailure, label].filter(Boolean).join(' · ')}
    </button>
  )
}
