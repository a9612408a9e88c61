import type { MessageList } from './MessageList'
import { evictMediaCache } from './mediaHousekeeping'

/** Deletes a message for this user: on this device, with `syncServer` on all. It always goes here. */
export async function deleteMessage(
  list: MessageList,
  id: string,
  { syncServer = false } = {},
): Promise<void> {
  // Unsent, it must not go out any more, however long the rest takes.
  const dequeued = list.queue.dequeue(id)
  if (syncServer) {
    const { code, message } = await list.parts.chats.deleteMessage(list.chatId, id)
    if (code !== 0) console.debug('[Message] Delete sync failed:', message)
  }
  void evictMediaCache(list.state.filter((row) => row.id === id))
  list.remove(id)
  await Promise.all([
    dequeued,
    list.hidden.add(id),
    list.burnStates.remove(id),
    list.cache.remove(id),
  ])
}
