/*
 * Changes messages that are already stored: editing, revoking, hiding and reacting. Each handler
 * first goes through messageIn, which demands membership of the chat and a message in it, then
 * checks its own rules, changes the stored message or member in place, and sends a frame. Hiding
 * concerns one member and is told to that user alone; the other changes go to all members of the
 * chat.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { ChatType } from '../world/Chat'
import { isStaff } from '../world/chatView'
import { MessageType } from '../world/Message'
import { messageView } from '../world/messageView'
import { existingMessage, membership } from './membership'
import { refuseForbiddenContent, refuseWrongEncryption } from './sendingRules'

export const messageActionRoutes: Routes = {
  'POST /message/edit': editMessage,
  'POST /message/revoke': revokeMessage,
  'POST /message/delete': deleteMessage,
  'POST /message/reaction/add': addReaction,
  'POST /message/reaction/remove': removeReaction,
}

function messageIn({ world, user, body }: SignedInCall) {
  const { chat, member } = membership(world, body.text('chat_id'), user)
  return { chat, member, message: existingMessage(chat, body.text('msg_id')) }
}

/**
 * Every refusal comes before the first assignment, so a refused edit leaves the message as it was.
 * Even staff cannot edit what others wrote.
 */
function editMessage(call: SignedInCall) {
  const { world, user, body } = call
  const { chat, member, message } = messageIn(call)
  if (message.senderId !== user.uuid) throw new Refusal(403, '只能编辑自己的消息')
  if (message.revokedBy) throw new Refusal(404, '消息不存在')
  if (message.type !== MessageType.text) throw new Refusal(400, '只能编辑文本消息')
  const e2ee = body.optionalObject('e2ee')
  refuseWrongEncryption(call, e2ee !== undefined)
  // A message is either encrypted or plain. With e2ee given, any content in the body is ignored
  // and the content check gets an empty text.
  const text = e2ee ? undefined : body.text('content')
  refuseForbiddenContent(chat, member, message.type, { text: text ?? '' })

  message.e2ee = e2ee
  // An encrypted edit empties the content, so the earlier plain text does not stay beside it.
  message.content = text === undefined ? {} : { text }
  message.editedAt = new Date()
  world.sockets.send(chat.members.keys(), {
    type: 'message_edited',
    chat_id: chat.id,
    msg_id: message.msgId,
    seq: message.seq,
    ...(text !== undefined && { new_content: text }),
    message: messageView(world, chat, message),
  })
}

/** The sender has a few minutes; whoever runs a group may always do it. */
function revokeMessage(call: SignedInCall) {
  const { world, user, settings } = call
  const { chat, member, message } = messageIn(call)
  // In a private chat nobody is a moderator, whatever the role, so both sides are bound to their
  // own messages and to the time limit.
  const isModerator = chat.type !== ChatType.private && isStaff(member)
  const ageMinutes = (Date.now() - message.createdAt.getTime()) / 60_000
  if (message.senderId !== user.uuid && !isModerator) throw new Refusal(403, '只能撤回自己的消息')
  // With a limit of 2, a message of exactly 2 minutes can still be revoked, one of 3 cannot.
  // Moderators are exempt, for their own messages too.
  if (!isModerator && ageMinutes > settings.revoke_message_minutes) {
    throw new Refusal(400, `只能撤回${settings.revoke_message_minutes}分钟内的消息`)
  }
  message.revokedBy = user.uuid
  // A revoked message must not stay pinned.
  chat.pins = chat.pins.filter((pin) => pin.messageId !== message.msgId)
  world.sockets.send(chat.members.keys(), {
    type: 'message_revoked',
    chat_id: chat.id,
    msg_id: message.msgId,
    msg_seq: message.seq,
    revoker_id: user.uuid,
  })
}

function deleteMessage(call: SignedInCall) {
  const { chat, member, message } = messageIn(call)
  // Only this member's view changes; the message stays in the chat for the others. The frame goes
  // to the user's own sockets.
  member.deletedMessages.add(message.msgId)
  const frame = { type: 'message_deleted', chat_id: chat.id, msg_id: message.msgId }
  call.world.sockets.send([member.userId], frame)
}

function addReaction(call: SignedInCall) {
  const { user, body } = call
  const { message } = messageIn(call)
  const emoji = body.text('emoji')
  // A user may put several emojis on a message, but each only once. A repeated call ends quietly
  // and sends no frame.
  const isThere = message.reactions.some(
    (reaction) => reaction.userId === user.uuid && reaction.emoji === emoji,
  )
  if (isThere) return
  message.reactions.push({ emoji, userId: user.uuid, createdAt: new Date() })
  tellReaction(call, 'add')
}

function removeReaction(call: SignedInCall) {
  const { user, body } = call
  const { message } = messageIn(call)
  const emoji = body.text('emoji')
  const kept = message.reactions.filter(
    (reaction) => reaction.userId !== user.uuid || reaction.emoji !== emoji,
  )
  // Equal length means that nothing matched, so there is nothing to tell.
  if (kept.length === message.reactions.length) return
  message.reactions = kept
  tellReaction(call, 'remove')
}

function tellReaction(call: SignedInCall, action: 'add' | 'remove') {
  const { world, user, body } = call
  const { chat, message } = messageIn(call)
  world.sockets.send(chat.members.keys(), {
    type: 'reaction',
    chat_id: chat.id,
    msg_id: message.msgId,
    user_id: user.uuid,
    user_name: user.nickname,
    emoji: body.text('emoji'),
    action,
  })
}
