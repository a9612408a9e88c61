import { openAbove } from '@/shared/router/openAbove'
import { locationFor } from '@/shared/router/routeTable'

/** The look of one conversation. */
export function openChatSettings(chatId: string): void {
  void openAbove(locationFor('chatSettings', {}, { chat: chatId }))
}
