/*
 * Opens private chats, founds groups and channels, and gives a user a chat with themselves. A
 * private chat is looked up first and reused, while a group or channel is new each time. Members
 * have to join before announce runs, since it builds a separate frame for each recipient from the
 * chat as chatDetail shows it to them.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { type Chat, ChatType, Role } from '../world/Chat'
import { chatDetail } from '../world/chatView'
import { postSystemText } from '../world/postSystemText'
import type { User } from '../world/Users'
import type { World } from '../world/World'

export const newChatRoutes: Routes = {
  'POST /chat/create': createChat,
  'POST /chat/self': ({ world, user }) => selfChat(world, user),
  'GET /chat/self/target': showSelfTarget,
}

function createChat(call: SignedInCall) {
  const type = call.body.integer('type')
  // foundChat gets every other number and refuses what is neither group nor channel.
  const chat = type === ChatType.private ? openPrivateChat(call) : foundChat(call, type)
  return chatDetail(call.world, chat, call.user.uuid)
}

/**
 * Keeps the order of member_ids, which matters for a private chat, where the first one is the
 * peer. One unknown key refuses the whole request before a chat is made.
 */
function invited({ world, body }: SignedInCall): User[] {
  return body.texts('member_ids').map((key) => {
    const user = world.users.find(key)
    if (!user) throw new Refusal(404, '用户不存在')
    return user
  })
}

/** The other person does not see the chat before something is written. */
function openPrivateChat(call: SignedInCall): Chat {
  const { world, user } = call
  const [peer] = invited(call)
  if (!peer) throw new Refusal(400, '参数错误')
  // Runs before the lookup, so the rule also stops the reopening of a chat that exists.
  refuseGroupStrangers(call, peer)
  const known = world.chats.privateChat(user.uuid, peer.uuid)
  const chat = known ?? world.chats.add({ type: ChatType.private, isSelf: peer === user })
  // Clears the flag for a known chat too. The early return then leaves the peer's isHidden as it
  // was and sends no frame.
  world.chats.join(chat, user.uuid).isHidden = false
  if (known) return chat
  // In a self chat the peer is the caller, and hiding it would undo what was just set.
  if (peer !== user) world.chats.join(chat, peer.uuid).isHidden = true
  announce(world, chat, [user.uuid])
  return chat
}

/** A group can forbid that its members meet outside it. */
function refuseGroupStrangers({ world, user, body }: SignedInCall, peer: User) {
  const group = world.chats.get(body.optionalText('source_group_id') ?? '')
  if (!group?.rules.memberConnectionsDisabled) return
  if (!world.contacts.areFriends(user.uuid, peer.uuid)) {
    throw new Refusal(403, '私聊会话不存在或不可用')
  }
}

function foundChat(call: SignedInCall, type: number): Chat {
  const { world, user, body, settings } = call
  if (type !== ChatType.group && type !== ChatType.channel) throw new Refusal(400, '参数错误')
  // The caller may be among member_ids; without this they would be joined a second time after
  // becoming owner.
  const guests = invited(call).filter((guest) => guest !== user)
  const isStranger = (guest: User) => !world.contacts.areFriends(user.uuid, guest.uuid)
  // One guest who is no friend refuses the whole request, and no chat has been added yet.
  if (settings.group_invite_require_friend && guests.some(isStranger)) {
    throw new Refusal(403, '只能邀请好友加入群组')
  }
  const chat = world.chats.add({
    type,
    name: body.text('name'),
    description: body.optionalText('description'),
    avatar: body.optionalText('avatar'),
    rules: {
      isPublic: body.optionalFlag('is_public') ?? false,
      joinApproval: body.optionalFlag('join_approval') ?? false,
    },
  })
  world.chats.join(chat, user.uuid, Role.owner)
  for (const guest of guests) world.chats.join(chat, guest.uuid)
  announce(world, chat, chat.members.keys())
  const kind = type === ChatType.group ? '群聊' : '频道'
  postSystemText(world, chat, `${user.nickname} 创建了${kind}`)
  return chat
}

export function announce(world: World, chat: Chat, userIds: Iterable<string>) {
  for (const userId of userIds) {
    const { id, type, name, avatar } = chatDetail(world, chat, userId)
    world.sockets.send([userId], { type: 'new_chat', message: { id, type, name, avatar } })
  }
}

function selfChat(world: World, user: User) {
  const chat =
    world.chats.privateChat(user.uuid, user.uuid) ??
    world.chats.add({ type: ChatType.private, isSelf: true })
  world.chats.join(chat, user.uuid).isHidden = false
  const { name, avatar } = chatDetail(world, chat, user.uuid)
  return { chat_id: chat.id, uuid: chat.id, name, avatar }
}

function showSelfTarget({ world, user }: SignedInCall) {
  return { ...selfChat(world, user), target_uuid: user.uuid, is_self: true, type: ChatType.private }
}
