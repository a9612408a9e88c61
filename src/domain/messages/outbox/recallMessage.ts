import { isRefused } from '@/domain/api/isRefused'
import type { ChatService } from '@/domain/chatService/ChatService'
import type { MessageItem } from '../MessageItem'

/**
 * Takes a message back for everybody; its author does not even see that it was recalled.
 * `unknown`: it never arrived, or the server is still busy with it.
 */
export async function recallMessage(
  chats: Pick<ChatService, 'revokeMessage' | 'deleteMessage'>,
  { chatId, id }: MessageItem,
): Promise<'recalled' | 'unknown' | 'unanswered'> {
  const reply = await chats.revokeMessage(chatId, id)
  if (reply.code !== 0) return isRefused(reply) ? 'unknown' : 'unanswered'
  await chats.deleteMessage(chatId, id)
  return 'recalled'
}
