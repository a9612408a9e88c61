/*
 * Shows people's profiles and the groups shared with them, and keeps the caller's list of blocked
 * people. A key from the request is first turned into a user through users.find, because contacts,
 * sockets and chat members are asked by uuid.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { ChatType } from '../world/Chat'
import type { User } from '../world/Users'
import { userLook } from '../world/userView'

export const peopleRoutes: Routes = {
  'GET /user/:user': showPerson,
  'GET /user/:user/common-groups': listCommonGroups,
  'GET /user/blocked': listBlocked,
  'POST /user/blocked': block,
  'GET /user/blocked/check': ({ world, user, query }) => {
    // An unknown person counts as not blocked here, where person would answer 404.
    const other = world.users.find(query.text('user_id'))
    return { is_blocked: other !== undefined && world.contacts.hasBlocked(user.uuid, other.uuid) }
  },
  'DELETE /user/blocked/:user': unblock,
}

function person({ world }: SignedInCall, key: string): User {
  const found = world.users.find(key)
  if (!found) throw new Refusal(404, '用户不存在')
  return found
}

/** Unlike in the own account, `id` is the uuid here. */
function showPerson(call: SignedInCall) {
  const { world, params } = call
  const found = person(call, params.user!)
  const isOnline = world.sockets.isOnline(found.uuid)
  // userLook is spread last, so its fields win over any of the same name above it.
  return {
    id: found.uuid,
    uuid: found.uuid,
    user_id: found.id,
    short_id: found.shortId,
    username: found.username,
    nickname: found.nickname,
    avatar: found.avatar ?? null,
    bio: found.bio ?? null,
    status: isOnline ? 1 : 0,
    is_online: isOnline,
    last_seen: found.lastSeen.toISOString(),
    ...userLook(found),
  }
}

function listCommonGroups(call: SignedInCall) {
  const { world, user } = call
  const { uuid } = person(call, call.params.user!)
  // Channels count as well, since just private chats are left out.
  const common = world.chats
    .ofUser(user.uuid)
    .filter(({ type, members }) => type !== ChatType.private && members.has(uuid))
  const groups = common.map(({ id, name, avatar, members, type }) => ({
    id,
    name: name ?? '',
    avatar: avatar ?? null,
    member_count: members.size,
    type,
  }))
  return { groups }
}

function listBlocked({ world, user }: SignedInCall) {
  // An id without a user maps to an empty array, which flatMap drops; total is taken afterwards
  // and so matches the list.
  const people = world.contacts.blockedBy(user.uuid).flatMap((id) => world.users.get(id) ?? [])
  // user_id is the uuid here, while showPerson gives the number under that name.
  const list = people.map((found) => ({
    id: found.uuid,
    user_id: found.uuid,
    username: found.username,
    nickname: found.nickname,
    avatar: found.avatar ?? null,
  }))
  return { list, total: list.length }
}

function block(call: SignedInCall) {
  const { world, user, body } = call
  const other = person(call, body.text('user_id'))
  // Compares objects, so it relies on users.find returning the very object that the call holds as
  // its user.
  if (other === user) throw new Refusal(400, '参数错误')
  if (world.contacts.hasBlocked(user.uuid, other.uuid)) throw new Refusal(400, '该用户已在黑名单中')
  world.contacts.block(user.uuid, other.uuid)
}

function unblock(call: SignedInCall) {
  const { world, user, params } = call
  world.contacts.unblock(user.uuid, person(call, params.user!).uuid)
}
