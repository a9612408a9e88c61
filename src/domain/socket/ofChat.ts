import type { EventHandler } from './EventHandlers'

/** Hears only events that name this conversation. */
export const ofChat =
  (chatId: string, handle: EventHandler): EventHandler =>
  (event) => {
    if (event.anyText('chat_id') === chatId) handle(event)
  }
