import type { ChatListResponse } from '@/domain/chatService/conversationOperations'
import { isRefused } from '@/domain/chatService/isRefused'
import type { ChatList } from './ChatList'
import { fetchList } from './fetchList'

/** Loads the whole list. What the server has not answered, or only in part, is asked for again. */
export async function loadAll(list: ChatList): Promise<ChatListResponse> {
  const reply = await fetchList(list)
  if (reply.code === 0 ? !reply.partial : isRefused(reply)) list.retries.end()
  else if (list.mounted) list.retries.later(() => void list.loads.run())
  return reply
}

/** Events come from now on: what was written shortly before has reached nobody. */
export async function loadNewest(list: ChatList): Promise<void> {
  const { isInitialized, isLoading } = list.state
  if (!isInitialized && !isLoading) return
  const { code } = await fetchList(list, 1)
  if (code !== 0 && list.mounted) list.retries.later(() => void list.loads.run())
}
