import { localized } from '@/core/i18n/localized'
import type { ContactCardInfo } from '@/domain/chatService/models/ContactCardInfo'

// A group travels as a contact card: in place of a person's id stands its invitation.
const MARK = 'group:'
const TOKEN = /^[\w-]{1,100}$/

export const groupCardLabel = (): string =>
  localized({ zhCN: '群名片', zhTW: '群名片', en: 'Group card' })

export const isGroupCard = (userId: string): boolean => userId.startsWith(MARK)

/** What the card's holder joins with; undefined when the card is worth nothing. */
export function groupInviteToken(userId: string): string | undefined {
  const token = isGroupCard(userId) ? userId.slice(MARK.length) : ''
  return TOKEN.test(token) ? token : undefined
}

interface Group {
  readonly name: string
  readonly avatar?: string
  readonly inviteLink: string | undefined
}

/** Undefined for a group that nobody can be invited to. */
export function groupCard({ name, avatar, inviteLink = '' }: Group): ContactCardInfo | undefined {
  const userId = MARK + inviteLink.trim()
  return groupInviteToken(userId) ? { userId, nickname: name, avatar } : undefined
}
