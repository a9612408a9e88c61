import type { MessageList } from '../list/MessageList'
import { mediaHidden } from '../list/mediaWindow'
import type { MessageItem } from '../MessageItem'
import { messageContentOf } from '../outbox/messageContentOf'
import type { Outcome } from '../outbox/Outbox'
import { copyFor } from '../outbox/ownRow'
import { canForwardPreviewMedia } from './canForwardPreviewMedia'
import { sendForAnswer } from './sendForAnswer'

/** They arrive in this order. Answers what became of each. */
export function forwardMessages(
  list: MessageList,
  ids: readonly string[],
  targetChatId: string,
): Promise<Outcome[]> {
  return Promise.all(ids.map((id) => forwardMessage(list, id, targetChatId)))
}

async function forwardMessage(
  list: MessageList,
  id: string,
  targetChatId: string,
): Promise<Outcome> {
  const row = list.row(id)
  if (row?.burnAfterRead || row?.isDeleted || row?.isClosed) return 'failed'
  if (row && messageContentOf(row)) return sendCopy(list, row, targetChatId)
  // What this device cannot write anew, the server copies.
  const { code } = await list.parts.chats.forwardMessage(list.chatId, id, targetChatId)
  return code === 0 ? 'sent' : 'failed'
}

/** Sends a picture or video from the viewer to another chat; fails when that is not allowed. */
export async function forwardPreviewMedia(
  list: MessageList,
  row: MessageItem,
  targetChatId: string,
): Promise<Outcome> {
  const isElsewhere = targetChatId !== '' && targetChatId !== list.chatId
  const isHere = list.mounted && row.chatId === list.chatId && !mediaHidden(list, row.id)
  const current = list.row(row.id) ?? row
  const isAllowed = isElsewhere && isHere && canForwardPreviewMedia(current)
  return isAllowed && messageContentOf(current) ? sendCopy(list, current, targetChatId) : 'failed'
}

const sendCopy = (list: MessageList, row: MessageItem, chatId: string) =>
  sendForAnswer(list, copyFor({ chatId, userId: list.userId }, row))
