import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'
import { chatRow } from '../world/chatView'

export const chatListRoutes: Routes = {
  'GET /chat/list': listChats,
}

function listChats({ world, user, query }: SignedInCall) {
  const page = query.integer('page', 1)
  const size = query.integer('page_size', 100)
  const withSelf = query.integer('include_self', 0) === 1
  const rows = world.chats
    .ofUser(user.uuid)
    .filter((chat) => withSelf || !chat.isSelf)
    .map((chat) => ({ chat, member: chat.members.get(user.uuid)! }))
    .filter(({ member }) => !member.isHidden)
    .map(({ chat, member }) => chatRow(world, chat, member))
    .sort((a, b) => b.last_msg_time.localeCompare(a.last_msg_time))
    .sort((a, b) => Number(b.is_pinned) - Number(a.is_pinned))
  return { list: rows.slice((page - 1) * size, page * size), total: rows.length }
}
