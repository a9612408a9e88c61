import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { ChatAppearance } from '@/domain/appearance/chatAppearanceProvider'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { Spinner } from '@/shared/widgets/Spinner'
import { chatPreviewProvider } from './chatPreviewProvider'
import { PreviewBubble } from './PreviewBubble'
import styles from './PreviewMessages.module.css'

interface Props {
  chat: ChatItem
  appearance: ChatAppearance
}

export function PreviewMessages({ chat, appearance }: Props) {
  const { id, type } = chat
  const { status, value = [] } = useWatch(chatPreviewProvider({ id, type }))
  if (status === 'loading') {
    return (
      <span className={styles.note}>
        <Spinner />
      </span>
    )
  }
  if (status === 'failed') return <span className={styles.note}>{text('loading_failed')}</span>
  if (value.length === 0) return <span className={styles.note}>{localized(noMessages)}</span>
  return value.map((message) => (
    <PreviewBubble
      key={message.id}
      message={message}
      isPrivate={type === 'private'}
      appearance={appearance}
    />
  ))
}

const noMessages = { zhCN: '暂无消息', zhTW: '暫無消息', en: 'No messages yet' }
