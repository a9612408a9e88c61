import { fill, localized } from '@/core/i18n/localized'
import type { Fields } from '@/core/utils/json'
import type { ChatItem } from '../ChatItem'
import type { ChatList } from './ChatList'

export function receiveTyping(list: ChatList, event: Fields): void {
  const chatId = event.anyText('chat_id')
  const userId = event.anyText('user_id')
  if (!chatId || !userId || userId === list.parts.account || !list.findChatById(chatId)) return
  if (event.anyText('action') === 'stop') list.typists.stop(chatId, userId)
  else list.typists.start(chatId, userId, event.anyText('user_name', '').trim())
}

/** Writes the line that stands in place of the preview, or takes it away. */
export function showTyping(list: ChatList, chatId: string): void {
  const name = list.typists.names(chatId).at(-1)
  const row = list.findChatById(chatId)
  const { [chatId]: line, ...others } = list.state.typingByChat
  if (name !== undefined && row) {
    list.change({ typingByChat: { ...others, [chatId]: typingLine(row, name) } })
  } else if (line !== undefined) {
    list.change({ typingByChat: others })
  }
}

function typingLine({ type }: ChatItem, name: string): string {
  if (type === 'private') {
    return localized({ zhCN: '正在输入...', zhTW: '正在輸入...', en: 'Typing...' })
  }
  const line = localized({
    zhCN: '{name} 正在输入...',
    zhTW: '{name} 正在輸入...',
    en: '{name} is typing...',
  })
  return fill(line, { name: name || localized({ zhCN: '有人', zhTW: '有人', en: 'Someone' }) })
}
