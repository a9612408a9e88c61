import { randomUUID } from 'node:crypto'
import type { Chat } from '../world/Chat'
import { type MessageContent, MessageType } from '../world/Message'
import { shareMedia } from '../world/shareMedia'
import type { World } from '../world/World'

export interface SeededMessage {
  /** The sender's uuid; the members take turns when it is left out. */
  from?: string
  text?: string
  type?: number
  content?: MessageContent
  minutesAgo?: number
  msgId?: string
  burnAfterSeconds?: number
}

const lines = [
  'Are you coming tonight?',
  '好的，我大概七点到。',
  'I left the keys with the neighbour.',
  '路上有點塞車，晚十分鐘。',
  'That was the best soup I have had in years. You have to give me the recipe, my mother will never believe that it was made without cream.',
  '照片我晚点发给你',
  '👍',
  'See you there!',
]

export const madeUpMessages = (count: number): SeededMessage[] =>
  Array.from({ length: count }, (_, index) => ({
    text: `${lines[index % lines.length]} (${index + 1})`,
    minutesAgo: count - 1 - index,
  }))

export function seedMessages(world: World, chat: Chat, messages: SeededMessage[], unread = 0) {
  const members = [...chat.members.keys()]
  const now = Date.now()
  for (const [index, message] of messages.entries()) {
    const written = world.chats.write(chat, {
      senderId: message.from ?? members[index % members.length]!,
      type: message.type ?? MessageType.text,
      content: message.content ?? { text: message.text ?? '' },
      createdAt: new Date(now - (message.minutesAgo ?? 0) * 60_000),
      msgId: message.msgId ?? randomUUID(),
      burnAfterRead: message.burnAfterSeconds !== undefined,
      burnAfterSeconds: message.burnAfterSeconds ?? 0,
      isDelivered: true,
    })
    shareMedia(world, written)
  }
  for (const member of chat.members.values()) member.readSeq = chat.messages.length - unread
}
