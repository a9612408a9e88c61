import { type ApiResponse, isOffline } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import type { ChatItem } from '../ChatItem'
import { ConversationPinLimitException } from '../ConversationPinLimitException'
import type { ChatList } from './ChatList'

const PIN_LIMIT_CODE = 4091
const PIN_LIMIT_TEXT = '会话置顶数量已达上限'

/** The conversations of a list whose pin waits for the server's answer. */
const pinning = new WeakMap<ChatList, Set<string>>()

/** Pins the conversation or lets it go; the row waits for the server. */
export async function togglePin(list: ChatList, chatId: string): Promise<void> {
  const waiting = pinning.get(list) ?? new Set()
  pinning.set(list, waiting)
  if (!list.findChatById(chatId) || waiting.has(chatId)) return
  waiting.add(chatId)
  const reply = await list.parts.chats.togglePin(chatId)
  waiting.delete(chatId)
  if (!list.mounted) return
  checkMarks(list, reply)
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

export const toggleMute = (list: ChatList, chatId: string): Promise<void> =>
  toggle(list, chatId, 'isMuted', {
    next: (isMuted) => !isMuted,
    ask: list.parts.chats.toggleMuteChat,
  })

export async function toggleUnread(list: ChatList, chatId: string): Promise<void> {
  await toggle(list, chatId, 'unreadCount', {
    next: (count) => (count === 0 ? 1 : 0),
    ask: list.parts.chats.toggleUnread,
  })
  // A message that was marked as read with the others may still be on its way here.
  if (list.findChatById(chatId)?.unreadCount === 0) void list.newestLoads.run()
}

interface Toggle<Value> {
  next(shown: Value): Value
  ask(chatId: string): Promise<ApiResponse<Value | undefined>>
}

/**
 * Shows the new mark at once. The server toggles its own, so what it answers counts in the end, unless
 * the mark has changed again meanwhile: then the answers may overtake one another.
 */
async function toggle<Mark extends 'isMuted' | 'unreadCount'>(
  list: ChatList,
  chatId: string,
  mark: Mark,
  { next, ask }: Toggle<ChatItem[Mark]>,
): Promise<void> {
  const row = list.findChatById(chatId)
  if (!row) return
  const expected = next(row[mark])
  list.updateChat(row.copyWith({ [mark]: expected }))
  const reply = await ask(chatId)
  if (!list.mounted) return
  const now = list.findChatById(chatId)
  if (now?.[mark] !== expected) return void list.loads.run()
  list.updateChat(now.copyWith({ [mark]: reply.code === 0 ? reply.data : row[mark] }))
  checkMarks(list, reply)
}

/**
 * Without an answer nobody knows which mark the server has now, and a list that was on its way
 * meanwhile may still have the old one.
 */
function checkMarks(list: ChatList, reply: ApiResponse): void {
  const isLoading = list.loads.isRunning || list.newestLoads.isRunning
  if (isLoading || isOffline(reply)) void list.loads.run()
}

export function markAsRead(list: ChatList, chatId: string): void {
  const row = list.findChatById(chatId)
  if (row && row.unreadCount !== 0) list.updateChat(row.copyWith({ unreadCount: 0 }))
}
