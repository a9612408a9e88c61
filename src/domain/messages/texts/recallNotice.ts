import { localized } from '@/core/i18n/localized'
import type { ChatType } from '@/domain/kinds/ChatType'
import type { MessageItem } from '../MessageItem'

/** What stands in the place of a recalled message. */
export function recallNotice(message: MessageItem, account: string, chatType: ChatType): string {
  const { isMe, senderId, revokedBy } = message
  if (isMe || revokedBy === account) {
    return localized({
      zhCN: '你撤回了一条消息',
      zhTW: '你撤回了一條訊息',
      en: 'You revoked a message',
    })
  }
  if (chatType === 'group' && revokedBy && revokedBy !== senderId) {
    return localized({
      zhCN: '管理员撤回了一条消息',
      zhTW: '管理員撤回了一條訊息',
      en: 'An admin revoked a message',
    })
  }
  return localized({
    zhCN: '对方撤回了一条消息',
    zhTW: '對方撤回了一條訊息',
    en: 'The other user revoked a message',
  })
}
