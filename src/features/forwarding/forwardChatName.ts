import { localized } from '@/core/i18n/localized'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import type { ChatItem } from '@/domain/chats/ChatItem'

/** What a conversation is called where one chooses among them. */
export const forwardChatName = ({ name }: Pick<ChatItem, 'name'>): string =>
  publicDisplayName(name, localized(unnamed))

const unnamed = { zhCN: '未命名会话', zhTW: '未命名對話', en: 'Unnamed chat' }
