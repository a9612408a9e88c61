import { isOffline } from '@/domain/api/ApiResponse'
import type { ChatService } from '@/domain/chatService/ChatService'
import { isRefused } from '@/domain/chatService/isRefused'
import { messageKinds } from '@/domain/kinds/messageKinds'
import { OfflineMessage } from './OfflineMessage'
import type { OfflineMessageSendResult } from './OfflineMessageQueue'

type Chats = Pick<ChatService, 'sendMessage' | 'revokeMessage' | 'deleteMessage'>

/** Sends a message as its author meant it, under the id that its row has had from the start. */
export async function sendQueuedMessage(
  chats: Chats,
  message: OfflineMessage,
): Promise<OfflineMessageSendResult> {
  if (message.type === 'recall') return recall(chats, message)
  const { id, chatId, type, content: text = '', replyTo, mentions, burnAfterRead } = message
  if (type !== 'text' || text.trim() === '') return 'permanentFailure'
  const options = { msgId: id, replyTo, mentions, burnAfterRead }
  const reply = await chats.sendMessage(chatId, { text }, messageKinds.text.wire, options)
  if (reply.code === 0 && reply.data) return reply.data
  if (reply.code === 401) return 'postponed'
  return isRefused(reply) ? 'permanentFailure' : 'retry'
}

/** The message goes for everybody; its author does not even see that it was recalled. */
async function recall(chats: Chats, message: OfflineMessage): Promise<OfflineMessageSendResult> {
  const id = OfflineMessage.recalledId(message)
  const reply = await chats.revokeMessage(message.chatId, id)
  if (isOffline(reply) || reply.code === 401) return 'postponed'
  // It never arrived, or the server is still busy with it.
  if (reply.code !== 0) return 'retry'
  await chats.deleteMessage(message.chatId, id)
  return 'recalled'
}
