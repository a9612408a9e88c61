import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { type Chat, type ChatRules, ChatType, type Member, Role, unreadCount } from '../world/Chat'
import { chatDetail, chatRow, isStaff } from '../world/chatView'
import { existingChat, membership } from './membership'

export const chatRoutes: Routes = {
  'GET /chat/list': listChats,
  'GET /chat/:chat': showChat,
  'PUT /chat/:chat': changeChat,
  'DELETE /chat/:chat': dissolveChat,
  'POST /chat/:chat/hide': hideChat,
  'POST /chat/:chat/clear': clearHistory,
  'POST /chat/:chat/clear-both': clearHistoryForBoth,
  'POST /chat/:chat/pin': togglePin,
  'POST /chat/:chat/mute-chat': toggleMute,
  'POST /chat/:chat/toggle-unread': toggleUnread,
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

function showChat({ world, user, params }: SignedInCall) {
  const chat = existingChat(world, params.chat!)
  const isOpen = chat.type !== ChatType.private
  if (!isOpen && !chat.members.has(user.uuid)) throw new Refusal(404, '会话不存在')
  return chatDetail(world, chat, user.uuid)
}

const ruleFields: Record<string, keyof ChatRules> = {
  is_public: 'isPublic',
  join_approval: 'joinApproval',
  can_send_message: 'canSendMessage',
  can_send_media: 'canSendMedia',
  can_send_links: 'canSendLinks',
  can_add_members: 'canAddMembers',
  can_pin_messages: 'canPinMessages',
  member_protection: 'memberProtection',
  member_connections_disabled: 'memberConnectionsDisabled',
  online_count_hidden: 'onlineCountHidden',
}

function changeChat({ world, user, params, body }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  if (chat.type === ChatType.private || !isStaff(member)) throw new Refusal(403, '没有管理权限')
  const username = body.optionalText('username')
  const isTaken = world.chats.all().some((other) => other !== chat && other.username === username)
  if (username && isTaken) throw new Refusal(400, '该用户名已被使用')

  for (const field of ['name', 'description', 'avatar', 'username'] as const) {
    chat[field] = body.optionalText(field) ?? chat[field]
  }
  for (const [field, rule] of Object.entries(ruleFields)) {
    chat.rules[rule] = body.optionalFlag(field) ?? chat.rules[rule]
  }
  const hasNewRules = Object.keys(ruleFields).some((field) => body.has(field))
  world.sockets.send(chat.members.keys(), {
    type: hasNewRules ? 'chat_permissions_updated' : 'chat_update',
    chat_id: chat.id,
  })
  return chatDetail(world, chat, user.uuid)
}

function dissolveChat({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  if (member.role !== Role.owner) throw new Refusal(403, '只有群主可以解散群组')
  const members = [...chat.members.keys()]
  world.chats.remove(chat)
  world.sockets.send(members, { type: 'chat_dissolved', chat_id: chat.id })
}

function hideChat({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  member.isHidden = true
  world.sockets.send([user.uuid], { type: 'chat_hidden', chat_id: chat.id })
}

function clearHistory({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  clear(chat, [member])
  world.sockets.send([user.uuid], historyCleared(chat))
}

function clearHistoryForBoth({ world, user, params }: SignedInCall) {
  const { chat } = membership(world, params.chat!, user)
  if (chat.type !== ChatType.private) throw new Refusal(403, '只有私聊可以为双方清空记录')
  clear(chat, chat.members.values())
  world.sockets.send(chat.members.keys(), historyCleared(chat))
}

function clear(chat: Chat, members: Iterable<Member>) {
  for (const member of members) {
    member.clearedSeq = chat.messages.length
    member.readSeq = chat.messages.length
    member.isMarkedUnread = false
  }
}

const historyCleared = (chat: Chat) => ({
  type: 'chat_history_cleared',
  chat_id: chat.id,
  cleared_at: new Date().toISOString(),
})

const pinLimit = 20

function togglePin({ world, user, params }: SignedInCall) {
  const { member } = membership(world, params.chat!, user)
  const pinned = world.chats
    .ofUser(user.uuid)
    .filter((chat) => chat.members.get(user.uuid)?.isPinned)
  if (!member.isPinned && pinned.length >= pinLimit) throw new Refusal(4091, '会话置顶数量已达上限')
  member.isPinned = !member.isPinned
  return { is_pinned: member.isPinned }
}

function toggleMute({ world, user, params }: SignedInCall) {
  const { member } = membership(world, params.chat!, user)
  member.isMuted = !member.isMuted
  return { is_muted: member.isMuted }
}

function toggleUnread({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  const wasUnread = unreadCount(chat, member) > 0
  if (wasUnread) member.readSeq = chat.messages.length
  member.isMarkedUnread = !wasUnread
  return { unread_count: unreadCount(chat, member) }
}
