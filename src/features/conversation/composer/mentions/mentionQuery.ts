import { publicIdentityValue } from '@/core/utils/publicIdentity'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'

/** The name that the user has begun to write. */
export interface MentionQuery {
  /** Where its "@" stands. */
  readonly start: number
  readonly name: string
}

const LONGEST_NAME = 30
const MOST_SHOWN = 8

/** @param written what stands before the cursor */
export function mentionQueryIn(written: string): MentionQuery | undefined {
  const start = written.lastIndexOf('@')
  const name = written.slice(start + 1)
  const isName = name.length <= LONGEST_NAME && !/[ \n]/.test(name)
  return start >= 0 && isName ? { start, name } : undefined
}

/** The first members whom the user may mean, in the server's order. */
export function membersMeant(
  members: readonly ChatMember[],
  { name }: MentionQuery,
  account: string,
): readonly ChatMember[] {
  const wanted = name.toLowerCase()
  const contains = (value: string) =>
    (publicIdentityValue(value) ?? '').toLowerCase().includes(wanted)
  return members
    .filter(({ userId }) => userId !== account)
    .filter((member) => contains(member.displayName) || contains(member.username))
    .slice(0, MOST_SHOWN)
}
