/*
 * Lists, adds and removes a chat's pinned messages. Pins sit in chat.pins with the latest first,
 * and pinning keeps them to one per message. Each handler starts from the caller's membership;
 * adding then asks mayPin, removing asks mayUnpin, and both send a socket frame to the chat's
 * members.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { type Chat, ChatType, type Member, type Pin } from '../world/Chat'
import { isStaff, mayPin } from '../world/chatView'
import { existingMessage, membership } from './membership'

export const pinnedMessageRoutes: Routes = {
  'GET /chat/:chat/pin-message': listPins,
  'POST /chat/:chat/pin-message': pinMessage,
  'DELETE /chat/:chat/pin-message': unpinMessage,
}

function listPins({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  // can_unpin comes from the same test that unpinMessage applies, so the list and the refusal
  // agree. A pin whose message is not found shows an empty text.
  const items = chat.pins.map((pin) => ({
    message_id: pin.messageId,
    message_text: chat.messagesById.get(pin.messageId)?.content.text ?? '',
    can_unpin: mayUnpin(chat, member, pin),
  }))
  return { items }
}

const mayUnpin = (chat: Chat, member: Member, pin: Pin) =>
  chat.type === ChatType.private || isStaff(member) || pin.pinnedBy === member.userId

function pinMessage({ world, user, params, body }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  if (!mayPin(chat, member)) throw new Refusal(403, '没有置顶权限')
  const message = existingMessage(chat, body.text('message_id'))
  if (message.revokedBy) throw new Refusal(404, '消息不存在')
  // Pinning again moves the message to the front and makes the caller its pinner: with A and B
  // pinned, pinning B gives B, A.
  const others = chat.pins.filter((pin) => pin.messageId !== message.msgId)
  chat.pins = [{ messageId: message.msgId, pinnedBy: user.uuid }, ...others]
  const frame = { type: 'message_pinned', chat_id: chat.id, message_id: message.msgId }
  world.sockets.send(chat.members.keys(), frame)
}

function unpinMessage({ world, user, params, query }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  // Looks among the pins and not the messages, so a pin can be removed even when its message has
  // been revoked.
  const pin = chat.pins.find(({ messageId }) => messageId === query.text('message_id'))
  if (!pin) throw new Refusal(404, '消息不存在')
  if (!mayUnpin(chat, member, pin)) throw new Refusal(403, '没有置顶权限')
  chat.pins = chat.pins.filter((other) => other !== pin)
  const frame = { type: 'message_unpinned', chat_id: chat.id, message_id: pin.messageId }
  world.sockets.send(chat.members.keys(), frame)
}
