import type { ApiResponse } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { ConversationPinLimitException } from '../ConversationPinLimitException'
import type { ChatList } from './ChatList'

const PIN_LIMIT_CODE = 4091
const PIN_LIMIT_TEXT = '会话置顶数量已达上限'

/** Pins the conversation or lets it go; the row waits for the server. */
export async function togglePin(list: ChatList, chatId: string): Promise<void> {
  if (!list.findChatById(chatId) || list.pinning.has(chatId)) return
  list.pinning.add(chatId)
  const reply = await list.parts.chats.togglePin(chatId)
  list.pinning.delete(chatId)
  if (!list.mounted) return
  if (reply.code !== 0 || reply.data === undefined) throw pinFailure(reply)

  const isPinned = reply.data
  const row = list.findChatById(chatId)
  if (!row || row.isPinned === isPinned) return
  const marked = row.copyWith({ isPinned })
  if (isPinned) list.moveToTop(marked)
  else list.restoreByTime(marked)
}

function pinFailure({ code, message }: ApiResponse): Error {
  const isFull = code === PIN_LIMIT_CODE || (code === 400 && message.includes(PIN_LIMIT_TEXT))
  if (isFull) return new ConversationPinLimitException()
  return new Error(localizeServerMessage(message, { en: 'Pin action failed' }))
}

/** Shows the new mark at once. The server toggles its own, so what it answers counts in the end. */
export async function toggleMute(list: ChatList, chatId: string): Promise<void> {
  const row = list.findChatById(chatId)
  if (!row) return
  const mark = (isMuted: boolean) => {
    const now = list.findChatById(chatId)
    if (now && now.isMuted !== isMuted) list.updateChat(now.copyWith({ isMuted }))
  }
  mark(!row.isMuted)
  const { code, data } = await list.parts.chats.toggleMuteChat(chatId)
  if (code !== 0) mark(row.isMuted)
  else if (data !== undefined) mark(data)
}

/** As above; a count that has changed meanwhile is newer than any answer. */
export async function toggleUnread(list: ChatList, chatId: string): Promise<void> {
  const row = list.findChatById(chatId)
  if (!row) return
  const expected = row.unreadCount === 0 ? 1 : 0
  list.updateChat(row.copyWith({ unreadCount: expected }))
  const { code, data } = await list.parts.chats.toggleUnread(chatId)
  const unreadCount = code === 0 ? data : row.unreadCount
  const now = list.findChatById(chatId)
  if (now?.unreadCount === expected) list.updateChat(now.copyWith({ unreadCount }))
}

export function markAsRead(list: ChatList, chatId: string): void {
  const row = list.findChatById(chatId)
  if (row && row.unreadCount !== 0) list.updateChat(row.copyWith({ unreadCount: 0 }))
}
