import type { MessageList } from '../list/MessageList'
import { OfflineMessage } from '../offline/OfflineMessage'

/**
 * The user has deleted a message while it was being sent. The server may have it by now, or get it in
 * a moment: nobody else shall read it there.
 */
export function takeBack(list: MessageList, id: string): void {
  list.takenBack.add(id)
  void list.queue.enqueue(OfflineMessage.recallOf(id, { owner: list.userId, chatId: list.chatId }))
}

/** The server has the message, also when it did not know it yet at the first attempt. */
export function takeBackAgain(list: MessageList, id: string): void {
  if (list.takenBack.has(id)) takeBack(list, id)
}
