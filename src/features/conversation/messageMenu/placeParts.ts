import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { pinnedMessagesProvider } from '../banners/pinnedMessagesProvider'
import { composerProvider } from '../composer/composerProvider'
import { conversationProvider } from '../conversationProvider'
import type { MessagePlace } from './MessageAction'

// The parts of the open conversation that actions work with.

export const conversationOf = ({ chatId, container }: MessagePlace) =>
  container.notifier(conversationProvider(chatId))

export const composerOf = ({ chatId, container }: MessagePlace) =>
  container.notifier(composerProvider(chatId))

export const messagesOf = ({ chatId, container }: MessagePlace) =>
  container.notifier(messageListProvider(chatId))

export const pinsOf = ({ chatId, container }: MessagePlace) =>
  container.notifier(pinnedMessagesProvider(chatId))

/** The message is not what it was: the pins may show it. */
export function refreshPins({ id }: MessageItem, place: MessagePlace): void {
  const pins = pinsOf(place)
  if (pins.state.some(({ messageId }) => messageId === id)) void pins.load()
}
