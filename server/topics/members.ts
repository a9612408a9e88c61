/*
 * Lists and searches the members of a chat and changes their roles, silences and nicknames. Calls
 * that act on somebody else go through subordinate, which admits staff only and only against a
 * lower role; calls that merely read, or concern the caller, need just membership. Changes are
 * made on the member objects held by the chat and then announced to its members over their
 * sockets. Lists are built by rows, which applies the group's member protection before anything is
 * searched or cut into pages.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { type Chat, isSilenced, type Member, Role } from '../world/Chat'
import { isStaff } from '../world/chatView'
import { postSystemText } from '../world/postSystemText'
import { userLook } from '../world/userView'
import type { World } from '../world/World'
import { membership } from './membership'

export const memberRoutes: Routes = {
  'GET /chat/:chat/members': listMembers,
  'GET /chat/:chat/members/search': searchMembers,
  'DELETE /chat/:chat/members/:user': removeMember,
  'PUT /chat/:chat/members/:user/role': changeRole,
  'POST /chat/:chat/mute': silenceMember,
  'POST /chat/:chat/unmute': letMemberSpeak,
  'GET /chat/:chat/mute-status': showSilence,
  'POST /chat/:chat/transfer-owner': transferOwner,
  'PUT /chat/:chat/my-nickname': changeMyNickname,
}

function listMembers({ world, user, params, query }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  return page(query.integer('page', 1), query.integer('page_size', 200), rows(world, chat, member))
}

/**
 * Searches what rows lets the viewer see, so a keyword cannot bring up a protected member. The
 * nickname compared is the one shown: whoever has a nickname in the group is not found by that of
 * the account.
 */
function searchMembers({ world, user, params, query }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  const keyword = query.text('keyword').toLowerCase()
  const found = rows(world, chat, member).filter((row) =>
    [row.user_id, row.username, row.nickname].some((text) => text.toLowerCase().includes(keyword)),
  )
  return page(query.integer('page', 1), query.integer('page_size', 200), found)
}

/**
 * Pages count from 1: page 2 of size 200 takes the entries 200 to 399. The total is that of the
 * whole list, not of the page.
 */
const page = <T>(number: number, size: number, list: T[]) => ({
  list: list.slice((number - 1) * size, number * size),
  total: list.length,
})

/** Owner first, then admins. A protected group shows ordinary members only those and themselves. */
function rows(world: World, chat: Chat, viewer: Member) {
  const isShown = (member: Member) =>
    !chat.rules.memberProtection || isStaff(viewer) || isStaff(member) || member === viewer
  // The spread makes an array of its own, so sorting leaves the order of the chat's map alone.
  // Sorting is stable: members of equal role keep the map's order.
  return [...chat.members.values()]
    .filter(isShown)
    .sort((a, b) => b.role - a.role)
    .map((member) => {
      const user = world.users.get(member.userId)
      return {
        user_id: member.userId,
        username: user?.username ?? '',
        nickname: member.groupNickname || user?.nickname || '',
        avatar: user?.avatar ?? null,
        role: member.role,
        is_online: world.sockets.isOnline(member.userId),
        ...silence(member),
        ...userLook(user),
      }
    })
}

/**
 * A silence without end gives is_muted alone; mute_end_time is added only where there is a date.
 * Spreading false adds no field.
 */
function silence(member: Member) {
  const until = isSilenced(member) ? member.silencedUntil : undefined
  return {
    is_muted: until !== undefined,
    ...(until instanceof Date && { mute_end_time: until.toISOString() }),
  }
}

/** The member meant, whom the caller must outrank. */
function subordinate({ world, user, params }: SignedInCall, userId: string) {
  const { chat, member } = membership(world, params.chat!, user)
  const target = chat.members.get(world.users.find(userId)?.uuid ?? '')
  if (!target) throw new Refusal(404, '成员不存在')
  // Equal roles are refused too, so admins cannot act on each other, nor anybody on themselves,
  // and the owner is out of everybody's reach.
  if (!isStaff(member) || target.role >= member.role) throw new Refusal(403, '没有管理权限')
  return { chat, member, target }
}

function removeMember(call: SignedInCall) {
  const { world, params } = call
  const { chat, target } = subordinate(call, params.user!)
  world.chats.leave(chat, target.userId)
  // The removed user is told directly, as the next frame goes to those whom the chat holds after
  // the leaving.
  world.sockets.send([target.userId], { type: 'removed_from_chat', chat_id: chat.id })
  world.sockets.send(chat.members.keys(), { type: 'chat_update', chat_id: chat.id })
}

/** 1 makes an admin, 0 an ordinary member: these are not the role numbers of the member list. */
function changeRole(call: SignedInCall) {
  const { world, params, body } = call
  const { chat, member, target } = subordinate(call, params.user!)
  // subordinate also lets an admin through against an ordinary member, so the owner has to be
  // asked for separately.
  if (member.role !== Role.owner) throw new Refusal(403, '只有群主可以设置管理员')
  // Any number other than 1 makes an ordinary member; none is refused.
  target.role = body.integer('role') === 1 ? Role.admin : Role.member
  world.sockets.send(chat.members.keys(), { type: 'chat_update', chat_id: chat.id })
}

/**
 * Wording for the system line, by minutes. Other lengths are allowed as well and are written out
 * in minutes, so 45 becomes '45 分钟'.
 */
const durationNames: Record<number, string> = {
  0: '永久',
  10: '10 分钟',
  60: '1 小时',
  1440: '1 天',
  10080: '7 天',
}

function silenceMember(call: SignedInCall) {
  const { world, user, body } = call
  const { chat, target } = subordinate(call, body.text('user_id'))
  const minutes = body.integer('duration')
  if (minutes < 0) throw new Refusal(400, '参数错误')
  // 0 minutes means without end, while 10 gives a date 600,000 ms from now. A new silence replaces
  // the old one, even if it is shorter. No timer is set here: silence asks isSilenced whenever the
  // state is read.
  target.silencedUntil = minutes === 0 ? 'always' : new Date(Date.now() + minutes * 60_000)
  tellSilence(world, chat, target)
  const duration = durationNames[minutes] ?? `${minutes} 分钟`
  const name = world.users.get(target.userId)?.nickname
  postSystemText(world, chat, `${name} 已被 ${user.nickname} 禁言 ${duration}`)
}

function letMemberSpeak(call: SignedInCall) {
  const { world, user, body } = call
  const { chat, target } = subordinate(call, body.text('user_id'))
  target.silencedUntil = undefined
  tellSilence(world, chat, target)
  const name = world.users.get(target.userId)?.nickname
  postSystemText(world, chat, `${name} 已被 ${user.nickname} 解除禁言`)
}

function tellSilence(world: World, chat: Chat, { userId }: Member) {
  const frame = { type: 'member_mute_status_changed', chat_id: chat.id, user_id: userId }
  world.sockets.send(chat.members.keys(), frame)
}

/**
 * Every member may ask about every other one; no rank is needed for it.
 */
function showSilence({ world, user, params, query }: SignedInCall) {
  const { chat } = membership(world, params.chat!, user)
  const target = chat.members.get(world.users.find(query.text('user_id'))?.uuid ?? '')
  if (!target) throw new Refusal(404, '成员不存在')
  return silence(target)
}

function transferOwner(call: SignedInCall) {
  const { world, body } = call
  // The target ranks below the caller and so is never the caller. That matters for the two
  // assignments below: on one and the same member the second would undo the first and leave the
  // group without an owner.
  const { chat, member, target } = subordinate(call, body.text('user_id'))
  if (member.role !== Role.owner) throw new Refusal(403, '只有群主可以转让群组')
  target.role = Role.owner
  // The former owner becomes an ordinary member, not an admin.
  member.role = Role.member
  world.sockets.send(chat.members.keys(), { type: 'chat_owner_transferred', chat_id: chat.id })
}

function changeMyNickname({ world, user, params, body }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  // A nickname of blanks only is trimmed to nothing, and rows then falls back to the account's
  // nickname.
  member.groupNickname = body.optionalText('nickname')?.trim() ?? ''
  world.sockets.send(chat.members.keys(), { type: 'chat_update', chat_id: chat.id })
}
