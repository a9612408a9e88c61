import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'
import { isVisibleTo } from '../world/Chat'
import { messageView } from '../world/messageView'
import { membership } from './membership'

export const messageRoutes: Routes = {
  'GET /message/list': listMessages,
}

/** The newest messages before `before_seq`, newest first. */
function listMessages({ world, user, query }: SignedInCall) {
  const { chat, member } = membership(world, query.text('chat_id'), user)
  const before = query.integer('before_seq', chat.messages.length + 1)
  const limit = Math.min(query.integer('limit', 30), 100)
  const visible = []
  for (let seq = Math.min(before - 1, chat.messages.length); seq > 0; seq--) {
    const message = chat.messages[seq - 1]!
    if (isVisibleTo(member, message)) visible.push(messageView(world, chat, message))
    if (visible.length === limit) break
  }
  return visible
}
