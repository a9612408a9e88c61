/*
 * Turns a chat into the plain objects that a client gets, as seen by one user. `chatRow` makes the
 * short form for the list and needs a member; `chatDetail` makes the long form and also works for
 * somebody outside the chat. Both take name and picture from `face`, so the two forms agree. The
 * small role checks at the end decide which extra fields a viewer gets.
 */
import { type Chat, ChatType, lastMessageFor, type Member, peerOf, Role, unreadCount } from './Chat'
import type { Message } from './Message'
import { userLook } from './userView'
import type { World } from './World'

/** Name and picture of a chat, which for a private chat are the other person's. */
function face(world: World, chat: Chat, userId: string) {
  const peer = world.users.get(peerOf(chat, userId) ?? '')
  // This comes before the check of the type, so a chat with oneself keeps its own name whatever
  // its type is.
  if (chat.isSelf) return { name: chat.name ?? '（我）', avatar: chat.avatar ?? null }
  if (chat.type !== ChatType.private) return { name: chat.name ?? '', avatar: chat.avatar ?? null }
  const remark = world.contacts.remark(userId, peer?.uuid ?? '')
  // An empty remark counts as none here, so the nickname shows instead.
  return { name: remark || peer?.nickname || '', avatar: peer?.avatar ?? null }
}

/** One row of the chat list. */
export function chatRow(world: World, chat: Chat, member: Member) {
  const last = lastMessageFor(chat, member)
  const peer = world.users.get(peerOf(chat, member.userId) ?? '')
  // A chat without a visible last message still gets a time, that of its creation, while its text
  // is empty and its sequence number 0. `pending_request_count` is missing altogether, not 0, for
  // those who may not review requests, because spreading `false` adds nothing.
  return {
    id: chat.id,
    chat_id: chat.id,
    type: chat.type,
    ...face(world, chat, member.userId),
    target_id: peer ? String(peer.id) : null,
    target_uuid: peer?.uuid ?? null,
    ...userLook(peer),
    last_msg_text: last ? preview(last, member.userId) : '',
    last_msg_type: last?.type ?? null,
    last_msg_sender: world.users.get(last?.senderId ?? '')?.nickname ?? null,
    last_msg_time: (last?.createdAt ?? chat.createdAt).toISOString(),
    last_msg_seq: last?.seq ?? 0,
    unread_count: unreadCount(chat, member),
    member_count: chat.members.size,
    is_pinned: member.isPinned,
    is_muted: member.isMuted,
    is_self: chat.isSelf,
    is_archived: false,
    ...(mayReview(chat, member) && { pending_request_count: chat.joinRequests.length }),
  }
}

function preview({ revokedBy, burnAfterRead, content }: Message, userId: string): string {
  // Revocation is checked first, so a revoked message shows neither its text nor that it was meant
  // to burn.
  if (revokedBy) return revokedBy === userId ? '你撤回了一条消息' : '有人撤回了一条消息'
  // The text of a burning message stays out of the list; a message without text gives an empty
  // preview.
  return burnAfterRead ? '[阅后即焚消息]' : (content.text ?? '')
}

/** Everything about one chat, for a member or for somebody who may look at it before joining. */
export function chatDetail(world: World, chat: Chat, userId: string) {
  // Undefined for somebody who has not joined; the fields about membership then fall back to no
  // role, an empty group nickname and no right to pin.
  const member = chat.members.get(userId)
  const peer = world.users.get(peerOf(chat, userId) ?? '')
  const { rules } = chat
  // Only the owner gets `online_count_hidden`, the rule itself. Others get just its outcome in
  // `online_count_visible`, which stays true for staff when the rule is on.
  return {
    id: chat.id,
    uuid: chat.id,
    type: chat.type,
    ...face(world, chat, userId),
    ...userLook(peer),
    description: chat.description ?? '',
    username: chat.username ?? '',
    invite_link: chat.type === ChatType.private ? null : chat.inviteCode,
    target_user_id: peer?.uuid ?? null,
    owner_id: ownerOf(chat)?.userId ?? null,
    member_count: chat.members.size,
    online_count: [...chat.members.keys()].filter((id) => world.sockets.isOnline(id)).length,
    my_role: member?.role ?? Role.none,
    my_group_nickname: member?.groupNickname ?? '',
    may_pin_message: member !== undefined && mayPin(chat, member),
    pending_request: chat.joinRequests.some((request) => request.userId === userId),
    is_self: chat.isSelf,
    is_public: rules.isPublic,
    join_approval: rules.joinApproval,
    can_send_message: rules.canSendMessage,
    can_send_media: rules.canSendMedia,
    can_send_links: rules.canSendLinks,
    can_add_members: rules.canAddMembers,
    can_pin_messages: rules.canPinMessages,
    member_protection: rules.memberProtection,
    member_connections_disabled: rules.memberConnectionsDisabled,
    online_count_visible: !rules.onlineCountHidden || isStaff(member),
    ...(member?.role === Role.owner && { online_count_hidden: rules.onlineCountHidden }),
    created_at: chat.createdAt.toISOString(),
  }
}

const ownerOf = (chat: Chat) =>
  [...chat.members.values()].find((member) => member.role === Role.owner)

/**
 * Roles are compared as numbers, so every role from admin upwards counts; somebody without a
 * membership is taken as 0.
 */
export const isStaff = (member: Member | undefined) => (member?.role ?? 0) >= Role.admin

/**
 * One reason is enough: in a private chat both sides may pin, and elsewhere the group rule matters
 * only for those who are not staff.
 */
export const mayPin = (chat: Chat, member: Member) =>
  chat.type === ChatType.private || isStaff(member) || chat.rules.canPinMessages

const mayReview = (chat: Chat, member: Member) => chat.rules.joinApproval && isStaff(member)
