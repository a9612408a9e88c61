import { locationFor } from '@/shared/router/routeTable'
import type { OpenConversation } from '../ConversationScope'

/** The page of a meeting that a group holds. */
export function meetingLocation(
  meetingId: string,
  { chatId, name }: Pick<OpenConversation, 'chatId' | 'name'>,
): string {
  return locationFor('meeting', { meetingId }, { chat_id: chatId, name })
}
