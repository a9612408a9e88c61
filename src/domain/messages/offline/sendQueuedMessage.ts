import type { ChatService } from '@/domain/chatService/ChatService'
import { isRefused } from '@/domain/chatService/isRefused'
import { messageKinds } from '../messageKinds'
import type { OfflineMessage } from './OfflineMessage'
import type { OfflineMessageSendResult } from './OfflineMessageQueue'

/** Sends a message as its author meant it, under the id that its row has had from the start. */
export async function sendQueuedMessage(
  chats: Pick<ChatService, 'sendMessage'>,
  message: OfflineMessage,
): Promise<OfflineMessageSendResult> {
  const { id, chatId, type, content: text = '', replyTo, mentions, burnAfterRead } = message
  if (type !== 'text' || text.trim() === '') return 'permanentFailure'
  const options = { msgId: id, replyTo, mentions, burnAfterRead }
  const reply = await chats.sendMessage(chatId, { text }, messageKinds.text.wire, options)
  if (reply.code === 0 && reply.data) return reply.data
  if (reply.code === 401) return 'postponed'
  return isRefused(reply) ? 'permanentFailure' : 'retry'
}
