import type { ChatListResponse } from '../../../../core/services/chat/conversationOperations'
import { fromUserChat } from '../../models/fromUserChat'
import { inDisplayOrder } from '../../utils/inDisplayOrder'
import { keepSameRows } from '../../utils/keepSameRows'
import { byId, mergeServerList } from '../../utils/mergeServerList'
import type { ChatList } from './ChatList'

/** Asks the server for the list and shows its answer. */
export async function fetchList(list: ChatList): Promise<ChatListResponse> {
  const { chats, socket, account } = list.parts
  const before = byId(list.state.allChats)
  const reply = await chats.getChatList()
  if (!list.mounted || reply.code !== 0 || !reply.data) return reply

  const rows = reply.data.map((chat) => fromUserChat(chat, account))
  const live = byId(list.state.allChats)
  const merged = mergeServerList({ rows, isPartial: reply.partial === true }, before, live)
  const shown = inDisplayOrder(keepSameRows(merged, live))
  list.change({ ...shown, isInitialized: true })

  if (merged.length > 0) socket.subscribeChats(merged.map((row) => row.id))
  if (reply.partial) list.cache.save(merged)
  else list.cache.replace(merged)
  return reply
}
