/*
 * Reads a chat's messages back, by page or from a known number on, and records how far a member
 * has read. The code relies on the message with number n lying at index n - 1. Both ways of
 * reading leave out what isVisibleTo hides from the member.
 */
import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'
import { isVisibleTo } from '../world/Chat'
import { messageView } from '../world/messageView'
import { membership } from './membership'

export const messageRoutes: Routes = {
  'GET /message/list': listMessages,
  'POST /message/sync': catchUp,
  'POST /message/read': markRead,
}

/** The newest messages before `before_seq`, newest first. */
function listMessages({ world, user, query }: SignedInCall) {
  const { chat, member } = membership(world, query.text('chat_id'), user)
  const before = query.integer('before_seq', chat.messages.length + 1)
  const limit = Math.min(query.integer('limit', 30), 100)
  const visible = []
  // With 10 messages and before_seq 8 this starts at 7. Hidden messages do not count towards the
  // limit, so a page is filled from further back.
  for (let seq = Math.min(before - 1, chat.messages.length); seq > 0; seq--) {
    const message = chat.messages[seq - 1]!
    if (isVisibleTo(member, message)) visible.push(messageView(world, chat, message))
    if (visible.length === limit) break
  }
  return visible
}

function catchUp({ world, user, body }: SignedInCall) {
  const { chat, member } = membership(world, body.text('chat_id'), user)
  const messages = chat.messages
    .slice(Math.max(body.integer('last_seq'), 0))
    .filter((message) => isVisibleTo(member, message))
    .map((message) => messageView(world, chat, message))
  return { messages }
}

function markRead({ world, user, body }: SignedInCall) {
  const { chat, member } = membership(world, body.text('chat_id'), user)
  const seq = Math.min(body.integer('msg_seq'), chat.messages.length)
  // Must be taken before readSeq moves, or the range would be empty.
  const newlyRead = chat.messages
    .slice(member.readSeq, seq)
    .filter((message) => message.senderId !== user.uuid)
  // The mark never goes back: a late call with 3 after 5 changes nothing and tells the others
  // nothing.
  member.readSeq = Math.max(member.readSeq, seq)
  member.isMarkedUnread = false

  const mark = { chat_id: chat.id, user_id: user.uuid, msg_seq: seq }
  world.sockets.send([user.uuid], { type: 'read_sync', chat_id: chat.id })
  if (newlyRead.length === 0) return
  const others = [...chat.members.keys()].filter((id) => id !== user.uuid)
  world.sockets.send(others, { type: 'read', ...mark })
  if (newlyRead.some((message) => message.burnAfterRead)) {
    world.sockets.send([user.uuid], { type: 'message_burned', ...mark })
  }
}
