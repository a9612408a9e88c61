import type { Chat } from './Chat'
import type { Message, MessageDraft } from './Message'
import { messageView } from './messageView'
import { shareMedia } from './shareMedia'
import type { World } from './World'

/** Writes a message into the chat and tells every device of every member. */
export function postMessage(world: World, chat: Chat, draft: MessageDraft): Message {
  const others = [...chat.members.keys()].filter((id) => id !== draft.senderId)
  const isDelivered = others.some((id) => world.sockets.isOnline(id))
  const message = world.chats.write(chat, { isDelivered, ...draft })
  shareMedia(world, message)
  for (const member of chat.members.values()) member.isHidden = false
  world.sockets.send(chat.members.keys(), {
    type: 'new_message',
    message: messageView(world, chat, message),
  })
  return message
}
