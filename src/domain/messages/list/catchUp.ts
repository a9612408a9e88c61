import { fetchMissed } from './fetchMissed'
import { loadMessages } from './loading'
import type { MessageList } from './MessageList'

/** Completes the list after it was off screen. */
export async function catchUp(list: MessageList): Promise<void> {
  if (!list.mounted) return
  if (list.loaded?.newest) return fetchMissed(list)
  console.debug('[Message] Delta sync: no seq yet, fallback to full load')
  await loadMessages(list)
}

/** An answer that is still on its way was written before the connection broke again. */
export async function catchUpAfterReconnect(list: MessageList): Promise<void> {
  console.debug('[Message] Reconnected, starting delta sync for chat', list.chatId)
  await list.running.catchUp
  await catchUp(list)
}
