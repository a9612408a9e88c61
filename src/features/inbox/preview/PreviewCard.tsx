import { useWatch } from '@/core/container/react'
import { chatAppearanceProvider } from '@/domain/appearance/chatAppearanceProvider'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { ChatBackgroundWidget } from '@/shared/widgets/chatBackground/ChatBackgroundWidget'
import { ChatAvatar } from '@/shared/widgets/chats/ChatAvatar'
import BackIcon from '~icons/ic/round-arrow-back-ios-new'
import MutedIcon from '~icons/ic/round-notifications-off'
import styles from './PreviewCard.module.css'
import { PreviewMessages } from './PreviewMessages'
import { PreviewSubtitle } from './PreviewSubtitle'

interface Props {
  chat: ChatItem
  onOpen: () => void
}

/** The conversation in small. A tap anywhere opens it. */
export function PreviewCard({ chat, onOpen }: Props) {
  const account = useWatch(accountProvider)
  const room = chat.type === 'group' ? { account, chat: chat.id } : undefined
  const appearance = useWatch(chatAppearanceProvider(room))
  return (
    <div className={styles.card}>
      <ChatBackgroundWidget background={appearance.background} />
      <div className={styles.scroller}>
        <button type="button" className={styles.messages} onClick={onOpen}>
          <PreviewMessages chat={chat} appearance={appearance} />
        </button>
      </div>
      <button type="button" className={styles.header} onClick={onOpen}>
        <span className={styles.back}>
          <BackIcon />
        </span>
        <span className={styles.titles}>
          <span className={styles.title}>
            <span className={styles.name}>{chat.name}</span>
            {chat.isMuted && <MutedIcon className={styles.muted} />}
          </span>
          <PreviewSubtitle chat={chat} />
        </span>
        <ChatAvatar chat={chat} size={38} />
      </button>
    </div>
  )
}
