import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import type { TextKey } from '@/core/i18n/texts'
import type { WSConnectionState } from '@/domain/socket/WSConnectionState'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import styles from './InboxTitle.module.css'

const statusKeys: Record<WSConnectionState, TextKey> = {
  connected: 'online',
  connecting: 'connecting',
  reconnecting: 'connecting',
  disconnected: 'offline',
}

/** "Messages", and why nothing new comes in when that is so. */
export function InboxTitle() {
  useLanguage()
  const connection = useWatch(webSocketServiceProvider)
  const status = text(statusKeys[connection])
  return (
    <span className={styles.title} role="img" aria-label={`${text('messages')}, ${status}`}>
      {text('messages')}
      {connection !== 'connected' && <span className={styles.status}> ({status})</span>}
    </span>
  )
}
