import type { ChatListResponse } from '@/domain/chatService/conversationOperations'
import type { UserChat } from '@/domain/chatService/models/UserChat'
import type { ChatItem } from '../ChatItem'
import type { ChatList } from './ChatList'
import { fromUserChat } from './fromUserChat'
import { haveSameRows } from './haveSameRows'
import { inDisplayOrder } from './inDisplayOrder'
import { keepSameRows } from './keepSameRows'
import { type Answer, byId, mergeServerList, type RowsById } from './mergeServerList'

/**
 * Asks the server for the list and shows its answer; of a long one, the first page at once.
 *
 * @param pages how many to ask for, when not for all
 */
export async function fetchList(list: ChatList, pages?: number): Promise<ChatListResponse> {
  const deleted = new Set(list.deleting)
  const before = byId(list.state.allChats)
  /** The rows of the first page, as they were shown. */
  const early = new Map<string, ChatItem>()

  const show = (chats: readonly UserChat[], isPartial: boolean) => {
    const rows = chats
      .filter(({ chatId }) => !deleted.has(chatId))
      .map((chat) => early.get(chat.chatId) ?? fromUserChat(chat, list.parts.account))
    const seqs = chats.map(({ chatId, lastMsgSeq }) => [chatId, lastMsgSeq] as const)
    list.listedSeqs = new Map([...(isPartial ? list.listedSeqs : []), ...seqs])
    showAnswer(list, { rows, isPartial }, new Map([...before, ...early]))
  }

  const receiveFirst = (page: readonly UserChat[]) => {
    if (!list.mounted) return
    show(page, true)
    // What happens to these rows from here on is newer than the whole answer.
    const live = byId(list.state.allChats)
    for (const { chatId } of page) {
      const row = live.get(chatId)
      if (row) early.set(chatId, row)
    }
  }
  const reply = await list.parts.chats.getChatList({ pages, receiveFirst })
  if (list.mounted && reply.code === 0 && reply.data) show(reply.data, reply.partial === true)
  return reply
}

function showAnswer(list: ChatList, answer: Answer, before: RowsById): void {
  const live = byId(list.state.allChats)
  const rows = keepSameRows(mergeServerList(answer, before, live), live)
  showRows(list, inDisplayOrder(rows))
  if (rows.length > 0) list.parts.socket.subscribeChats(rows.map((row) => row.id))
  if (answer.isPartial) list.cache.save(rows)
  else list.cache.replace(rows)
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
