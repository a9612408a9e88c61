import { type Message, MessageType } from './Message'

export const ChatType = { private: 1, group: 2, channel: 3 } as const
export type ChatType = (typeof ChatType)[keyof typeof ChatType]

export const Role = { none: 0, member: 1, admin: 2, owner: 3 } as const
export type Role = (typeof Role)[keyof typeof Role]

/** A member, and how the chat looks to that member. */
export interface Member {
  userId: string
  role: Role
  groupNickname: string
  joinedAt: Date
  /** Absent = may speak; 'always' = silenced without end. */
  silencedUntil?: Date | 'always' | undefined
  isPinned: boolean
  isMuted: boolean
  isHidden: boolean
  isMarkedUnread: boolean
  readSeq: number
  /** Messages up to here were cleared by this member. */
  clearedSeq: number
  deletedMessages: Set<string>
}

export interface Announcement {
  id: number
  authorId: string
  content: string
  createdAt: Date
  updatedAt: Date
}

export interface JoinRequest {
  id: number
  userId: string
  message: string
  createdAt: Date
}

export interface Pin {
  messageId: string
  pinnedBy: string
}

export interface ChatRules {
  isPublic: boolean
  joinApproval: boolean
  canSendMessage: boolean
  canSendMedia: boolean
  canSendLinks: boolean
  canAddMembers: boolean
  canPinMessages: boolean
  memberProtection: boolean
  memberConnectionsDisabled: boolean
  onlineCountHidden: boolean
}

export interface Chat {
  id: string
  type: ChatType
  isSelf: boolean
  name?: string | undefined
  avatar?: string | undefined
  description?: string | undefined
  username?: string | undefined
  /** Whoever has it can join, or ask to. */
  inviteCode: string
  createdAt: Date
  rules: ChatRules
  members: Map<string, Member>
  /** In order; the message with `seq` n lies at n - 1. */
  messages: Message[]
  messagesById: Map<string, Message>
  announcements: Announcement[]
  joinRequests: JoinRequest[]
  pins: Pin[]
}

export const defaultChatRules: ChatRules = {
  isPublic: false,
  joinApproval: false,
  canSendMessage: true,
  canSendMedia: true,
  canSendLinks: true,
  canAddMembers: true,
  canPinMessages: false,
  memberProtection: false,
  memberConnectionsDisabled: false,
  onlineCountHidden: false,
}

/** The other person of a private chat. */
export function peerOf(chat: Chat, userId: string): string | undefined {
  if (chat.type !== ChatType.private) return undefined
  if (chat.isSelf) return userId
  return [...chat.members.keys()].find((id) => id !== userId)
}

export function isSilenced({ silencedUntil }: Member): boolean {
  if (silencedUntil === undefined) return false
  return silencedUntil === 'always' || silencedUntil > new Date()
}

/** Clearing and deleting hide messages from the one member who did it. */
export function isVisibleTo(member: Member, message: Message): boolean {
  return message.seq > member.clearedSeq && !member.deletedMessages.has(message.msgId)
}

export function lastMessageFor(chat: Chat, member: Member): Message | undefined {
  return chat.messages.findLast((message) => isVisibleTo(member, message))
}

export function unreadCount(chat: Chat, member: Member): number {
  const counts = (message: Message) =>
    message.senderId !== member.userId &&
    message.type !== MessageType.system &&
    isVisibleTo(member, message)
  const unread = chat.messages.slice(Math.max(member.readSeq, member.clearedSeq)).filter(counts)
  return unread.length || (member.isMarkedUnread ? 1 : 0)
}
