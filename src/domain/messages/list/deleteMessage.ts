import type { MessageList } from './MessageList'
import { evictMediaCache } from './mediaHousekeeping'

/** Deletes a message for this user: on this device, with `syncServer` on all. It always goes here. */
export async function deleteMessage(
  list: MessageList,
  id: string,
  { syncServer = false } = {},
): Promise<void> {
  const row = list.row(id)
  const isKnownThere = !row || row.seq > 0
  const deleted = syncServer && isKnownThere ? deleteOnServer(list, id) : undefined
  if (row) void evictMediaCache([row])
  list.remove(id)
  await Promise.all([
    deleted,
    // Unsent, it must not go out any more.
    list.queue.dequeue(id),
    list.hidden.add(id),
    list.burnStates.remove(id),
    list.cache.remove(id),
  ])
}

async function deleteOnServer(list: MessageList, id: string): Promise<void> {
  const { code, message } = await list.parts.chats.deleteMessage(list.chatId, id)
  if (code !== 0) console.debug('[Message] Delete sync failed:', message)
}
