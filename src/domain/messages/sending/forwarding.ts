import type { ApiResponse } from '@/domain/api/ApiResponse'
import type { Message } from '@/domain/chatService/models/Message'
import { kindFacts } from '@/domain/kinds/messageKinds'
import type { MessageList } from '../list/MessageList'
import { mediaHidden } from '../list/mediaWindow'
import type { MessageItem } from '../MessageItem'
import { canForwardPreviewMedia } from './canForwardPreviewMedia'
import { messageContentOf } from './messageContentOf'

/** One after another, in this order. Answers how many the server took. */
export async function forwardMessages(
  list: MessageList,
  ids: readonly string[],
  targetChatId: string,
): Promise<number> {
  let taken = 0
  for (const id of ids) {
    if (list.mounted && (await forwardMessage(list, id, targetChatId))) taken++
  }
  return taken
}

/** Answers whether the server took it. What this device cannot write anew, the server copies. */
async function forwardMessage(
  list: MessageList,
  id: string,
  targetChatId: string,
): Promise<boolean> {
  const row = list.row(id)
  if (row?.burnAfterRead || row?.isDeleted) return false
  const { code } =
    (row && (await sendCopy(list, row, targetChatId))) ??
    (await list.parts.chats.forwardMessage(list.chatId, id, targetChatId))
  return code === 0
}

/** Sends a picture or video from the viewer to another chat; code 400 when that is not allowed. */
export async function forwardPreviewMedia(
  list: MessageList,
  row: MessageItem,
  targetChatId: string,
): Promise<ApiResponse<Message>> {
  const isElsewhere = targetChatId !== '' && targetChatId !== list.chatId
  const isHere = list.mounted && row.chatId === list.chatId && !mediaHidden(list, row.id)
  const current = list.row(row.id) ?? row
  const isAllowed = isElsewhere && isHere && canForwardPreviewMedia(current)
  const sent = isAllowed ? await sendCopy(list, current, targetChatId) : undefined
  return sent ?? { code: 400, message: '' }
}

async function sendCopy(
  list: MessageList,
  row: MessageItem,
  targetChatId: string,
): Promise<ApiResponse<Message> | undefined> {
  const content = messageContentOf(row)
  const type = kindFacts(row.type).wire
  if (!content || !type) return undefined
  return list.parts.chats.sendMessage(targetChatId, content, type, { msgId: crypto.randomUUID() })
}
