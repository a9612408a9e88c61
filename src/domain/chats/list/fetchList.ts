import type { ChatListResponse } from '@/domain/chatService/conversationOperations'
import type { ChatList } from './ChatList'
import { fromUserChat } from './fromUserChat'
import { haveSameRows } from './haveSameRows'
import { inDisplayOrder } from './inDisplayOrder'
import { keepSameRows } from './keepSameRows'
import { byId, mergeServerList } from './mergeServerList'

/** Asks the server for the list and shows its answer. */
export async function fetchList(list: ChatList): Promise<ChatListResponse> {
  const { chats, socket, account } = list.parts
  const before = byId(list.state.allChats)
  const deleted = new Set(list.deleting)
  const reply = await chats.getChatList()
  if (!list.mounted || reply.code !== 0 || !reply.data) return reply

  const rows = reply.data
    .filter(({ chatId }) => !deleted.has(chatId))
    .map((chat) => fromUserChat(chat, account))
  list.listedSeqs = new Map(rows.map((row) => [row.id, row.lastMessageSeq]))
  const live = byId(list.state.allChats)
  const merged = mergeServerList({ rows, isPartial: reply.partial === true }, before, live)
  showRows(list, inDisplayOrder(keepSameRows(merged, live)))

  if (merged.length > 0) socket.subscribeChats(merged.map((row) => row.id))
  if (reply.partial) list.cache.save(merged)
  else list.cache.replace(merged)
  return reply
}

/** A section in which nothing has changed stays the same list: nobody draws it again. */
function showRows(list: ChatList, next: ReturnType<typeof inDisplayOrder>): void {
  const { pinnedChats, regularChats } = list.state
  list.change({
    pinnedChats: haveSameRows(next.pinnedChats, pinnedChats) ? pinnedChats : next.pinnedChats,
    regularChats: haveSameRows(next.regularChats, regularChats) ? regularChats : next.regularChats,
    isInitialized: true,
    error: undefined,
  })
}
