import type { Chat } from '@/domain/chatService/models/Chat'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { ChatRole } from '@/domain/chatService/models/ChatRole'

/** What the list of members was opened for, when not to look at it. */
export type MemberPurpose = 'admins' | 'removal'

/** Whether the user can mute or remove this member. */
export const canModerate = (myRole: number, { role }: ChatMember): boolean =>
  myRole >= ChatRole.admin && role < myRole

/** Whether the user can appoint this member, or hand the group over to them. */
export const canAppoint = (myRole: number, { role }: ChatMember): boolean =>
  myRole === ChatRole.owner && role < ChatRole.owner

export const rightFor = { admins: canAppoint, removal: canModerate }

/** Those who run the group always can; whether others can is the group's choice. */
export const canAddMembers = ({ myRole, canAddMembers: isOpen }: Chat): boolean =>
  myRole >= ChatRole.admin || (myRole === ChatRole.member && isOpen)
