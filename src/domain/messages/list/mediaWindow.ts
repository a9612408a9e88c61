import { fromApiMessage } from '../fromApiMessage'
import type { MessageItem } from '../MessageItem'
import type { MessageList } from './MessageList'

export interface MediaWindow {
  readonly messages: MessageItem[]
  /** Where the next window begins. */
  readonly next: number
}

/**
 * Pictures and videos beyond a message, for the viewer; they do not join the list. Undefined when
 * there are none, and an error when they cannot be had.
 */
export async function mediaWindow(
  list: MessageList,
  seq: number,
  newer: boolean,
): Promise<MediaWindow | undefined> {
  const guard = list.loads.next()
  const { code, data } = await list.parts.chats.mediaWindow(list.chatId, seq, { newer })
  if (code === 404) return undefined
  if (code !== 0 || !data) throw new Error('Media unavailable')
  await list.hidden.load()
  if (guard.stale) throw new Error('History changed')
  const messages = data.messages
    .filter(({ chatId, msgId }) => chatId === list.chatId && !mediaHidden(list, msgId))
    .map((message) => fromApiMessage(message, list.userId))
  return { messages, next: data.next }
}

/** Recalled or deleted. */
export function mediaHidden(list: MessageList, id: string): boolean {
  return list.revokedIds.has(id) || list.hidden.has(id)
}
