import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'
import { type Chat, ChatType } from '../world/Chat'
import type { User } from '../world/Users'
import { userLook } from '../world/userView'

export const findingRoutes: Routes = {
  'GET /user/search-all': find,
}

/** People are found by their whole number, phone or username, public groups and channels also by a part of their name. */
function find({ world, user, query }: SignedInCall) {
  const wanted = query.text('keyword').trim().toLowerCase()
  const isMeant = ({ shortId, username, phone, privacy }: User) =>
    username.toLowerCase() === wanted ||
    (privacy.allowShortIdSearch && shortId === wanted) ||
    (privacy.allowPhoneSearch && phone === wanted)
  const people = world.users.all().filter((other) => other !== user && isMeant(other))
  const rooms = world.chats.all().filter((chat) => isOpenTo(chat, wanted))
  return {
    list: [...people.map(person), ...rooms.map((chat) => room(chat, user))],
  }
}

function isOpenTo({ type, rules, name = '', username = '' }: Chat, wanted: string): boolean {
  if (type === ChatType.private || !rules.isPublic) return false
  return name.toLowerCase().includes(wanted) || username.toLowerCase() === wanted
}

const person = (found: User) => ({
  id: found.uuid,
  type: 'user',
  name: found.nickname,
  username: found.username,
  avatar: found.avatar ?? null,
  bio: found.bio ?? null,
  ...userLook(found),
})

const room = (chat: Chat, user: User) => ({
  id: chat.id,
  type: chat.type === ChatType.group ? 'group' : 'channel',
  name: chat.name,
  username: chat.username ?? null,
  avatar: chat.avatar ?? null,
  bio: chat.description ?? null,
  member_count: chat.members.size,
  is_member: chat.members.has(user.uuid),
})
