import { localized } from '@/core/i18n/localized'
import type { ChatItemType } from '@/domain/chats/ChatItem'
import styles from './ChatTypeTag.module.css'

const labels = {
  group: { zhCN: '群组', zhTW: '群組', en: 'Group' },
  channel: { zhCN: '频道', zhTW: '頻道', en: 'Channel' },
}

/** Says that many people read here. */
export function ChatTypeTag({ type }: { type: ChatItemType }) {
  if (type === 'private') return null
  return <span className={styles[type]}>{localized(labels[type])}</span>
}
