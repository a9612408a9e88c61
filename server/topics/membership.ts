/*
 * Looks up chats, members and messages for the handlers and throws a Refusal where one is missing,
 * so callers need no checks of their own. An unknown chat gives 404, a known one 403 to outsiders.
 */
import { Refusal } from '../http/Refusal'
import type { Chat, Member } from '../world/Chat'
import type { User } from '../world/Users'
import type { World } from '../world/World'

export function existingChat(world: World, chatId: string): Chat {
  const chat = world.chats.get(chatId)
  if (!chat) throw new Refusal(404, '会话不存在')
  return chat
}

/** The chat and the user's place in it; refuses everybody who is no member. */
export function membership(world: World, chatId: string, user: User) {
  const chat = existingChat(world, chatId)
  const member: Member | undefined = chat.members.get(user.uuid)
  if (!member) throw new Refusal(403, '您不是该会话成员')
  return { chat, member }
}

/**
 * Looks in this chat only. Revoked messages may still be found, so callers check revokedBy.
 */
export function existingMessage(chat: Chat, msgId: string) {
  const message = chat.messagesById.get(msgId)
  if (!message) throw new Refusal(404, '消息不存在')
  return message
}
