import { takeBack } from '../sending/takeBack'
import type { MessageList } from './MessageList'
import { evictMediaCache } from './mediaHousekeeping'

/** Deletes a message for this user: on this device, with `syncServer` on all. It always goes here. */
export async function deleteMessage(
  list: MessageList,
  id: string,
  { syncServer = false } = {},
): Promise<void> {
  const isKnown = isKnownToServer(list, id)
  const deletion = deleteHere(list, id)
  if (syncServer && isKnown) await deleteOnServer(list, id)
  else if (syncServer) takeBack(list, id)
  await deletion
}

/** Several are gone from here at once; the server hears of them one after another. */
export async function deleteMessages(list: MessageList, ids: readonly string[]): Promise<void> {
  const known = new Set(ids.filter((id) => isKnownToServer(list, id)))
  await Promise.all(ids.map((id) => deleteHere(list, id)))
  for (const id of ids) {
    if (!known.has(id)) takeBack(list, id)
    else if (list.mounted) await deleteOnServer(list, id)
  }
}

function isKnownToServer(list: MessageList, id: string): boolean {
  const row = list.row(id)
  return !row || row.seq > 0
}

async function deleteHere(list: MessageList, id: string): Promise<void> {
  const row = list.row(id)
  if (row) void evictMediaCache([row])
  list.remove(id)
  for (const [upload, sentId] of list.uploads) if (sentId === id) upload.abort()
  await Promise.all([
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
