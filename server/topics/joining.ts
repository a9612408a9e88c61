import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { type Chat, ChatType, Role } from '../world/Chat'
import { isStaff } from '../world/chatView'
import { postSystemText } from '../world/postSystemText'
import type { User } from '../world/Users'
import type { World } from '../world/World'
import { existingChat, membership } from './membership'
import { announce } from './newChats'

export const joiningRoutes: Routes = {
  'POST /chat/:chat/join': joinChat,
  'GET /chat/invite/:code/preview': previewInvite,
  'POST /chat/invite/:code/join': joinByInvite,
  'POST /chat/:chat/leave': leaveChat,
  'POST /chat/:chat/members': addMembers,
  'GET /chat/:chat/join-requests': listRequests,
  'POST /chat/:chat/join-requests/:request/review': reviewRequest,
}

function joinChat({ world, user, params }: SignedInCall) {
  const chat = existingChat(world, params.chat!)
  if (chat.type === ChatType.private) throw new Refusal(404, '会话不存在')
  return enter(world, chat, user)
}

function invitingChat({ world, params }: SignedInCall): Chat {
  const chat = world.chats.withInviteCode(params.code!)
  if (!chat) throw new Refusal(404, '邀请链接无效')
  return chat
}

function previewInvite(call: SignedInCall) {
  const { name, members, rules } = invitingChat(call)
  return { name, joined: members.has(call.user.uuid), approval: rules.joinApproval }
}

function joinByInvite(call: SignedInCall) {
  const chat = invitingChat(call)
  const { id, name, avatar = null, type } = chat
  const admission = enter(call.world, chat, call.user)
  return { ...admission, chat_id: id, chat_name: name, chat_avatar: avatar, chat_type: type }
}

/** Members stay what they are. */
function enter(world: World, chat: Chat, user: User) {
  if (chat.members.has(user.uuid)) return { requires_approval: false }
  if (!chat.rules.joinApproval) {
    admit(world, chat, user)
    return { requires_approval: false }
  }
  askToJoin(world, chat, user)
  return { requires_approval: true, message: '已提交申请，等待管理员审核' }
}

function admit(world: World, chat: Chat, user: User) {
  chat.joinRequests = chat.joinRequests.filter((request) => request.userId !== user.uuid)
  const others = [...chat.members.keys()]
  world.chats.join(chat, user.uuid)
  announce(world, chat, [user.uuid])
  world.sockets.send(others, { type: 'chat_update', chat_id: chat.id })
}

function askToJoin(world: World, chat: Chat, user: User) {
  if (chat.joinRequests.some((request) => request.userId === user.uuid)) return
  const request = { id: world.nextNumber(), userId: user.uuid, message: '', createdAt: new Date() }
  chat.joinRequests.push(request)
  world.sockets.send(staffOf(chat), { type: 'chat_update', chat_id: chat.id })
}

const staffOf = (chat: Chat) =>
  [...chat.members.values()].filter(isStaff).map((member) => member.userId)

function leaveChat({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  if (chat.type === ChatType.private) throw new Refusal(400, '参数错误')
  if (member.role === Role.owner) throw new Refusal(403, '群主需先转让群组才能退出')
  world.chats.leave(chat, user.uuid)
  world.sockets.send([user.uuid], { type: 'chat_left', chat_id: chat.id })
  world.sockets.send(chat.members.keys(), { type: 'chat_update', chat_id: chat.id })
}

function addMembers({ world, user, params, body }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  const mayInvite = isStaff(member) || chat.rules.canAddMembers
  if (chat.type === ChatType.private || !mayInvite) throw new Refusal(403, '没有邀请权限')
  const guests = body
    .texts('user_ids')
    .map((key) => world.users.find(key))
    .filter((guest) => guest !== undefined && !chat.members.has(guest.uuid)) as User[]
  if (chat.rules.joinApproval && !isStaff(member)) {
    for (const guest of guests) askToJoin(world, chat, guest)
    return { requires_approval: true, added: 0 }
  }
  for (const guest of guests) admit(world, chat, guest)
  if (guests.length === 1) {
    postSystemText(world, chat, `${user.nickname} 邀请 ${guests[0]!.nickname} 加入了群组`)
  } else if (guests.length > 1) {
    postSystemText(world, chat, `${user.nickname} 邀请 ${guests.length} 位成员加入了群组`)
  }
  return { requires_approval: false, added: guests.length }
}

function listRequests({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  if (!isStaff(member)) throw new Refusal(403, '没有管理权限')
  const list = chat.joinRequests.map((request) => {
    const applicant = world.users.get(request.userId)
    return {
      id: request.id,
      user_id: request.userId,
      nickname: applicant?.nickname ?? '',
      username: applicant?.username ?? null,
      avatar: applicant?.avatar ?? null,
      message: request.message,
      created_at: request.createdAt.toISOString(),
    }
  })
  return { list }
}

function reviewRequest({ world, user, params, body }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  if (!isStaff(member)) throw new Refusal(403, '没有管理权限')
  const isApproved = body.flag('approve')
  const request = chat.joinRequests.find(({ id }) => String(id) === params.request)
  const applicant = world.users.get(request?.userId ?? '')
  if (!request || !applicant) throw new Refusal(404, '申请不存在')
  chat.joinRequests = chat.joinRequests.filter((other) => other !== request)
  if (isApproved) admit(world, chat, applicant)
  world.sockets.send([applicant.uuid], {
    type: isApproved ? 'join_approved' : 'join_rejected',
    chat_id: chat.id,
    name: chat.name ?? '',
  })
}
