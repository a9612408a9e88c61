import type { MessageItem } from '@/domain/messages/MessageItem'

export interface Mention {
  readonly userId: string
  readonly name: string
}

/** What the user has begun to write. It answers a message or replaces the text of one, never both. */
export interface Draft {
  readonly text: string
  readonly replyTo?: MessageItem
  readonly editing?: MessageItem
  /** Everybody who was mentioned, even if their name has been deleted from the text again. */
  readonly mentions: readonly Mention[]
}

export const emptyDraft: Draft = { text: '', mentions: [] }

export const isEmpty = ({ text, replyTo, editing }: Draft): boolean =>
  text === '' && !replyTo && !editing

/** The ids of those whose name still stands in the text. */
export function mentionedIn({ text, mentions }: Draft): readonly string[] {
  // The longest name first: "@Ann" also stands in "@Anna".
  const byLength = mentions.toSorted((a, b) => b.name.length - a.name.length)
  const ids = new Set<string>()
  let rest = text
  for (const { userId, name } of byLength) {
    if (!rest.includes(`@${name}`)) continue
    ids.add(userId)
    rest = rest.replace(`@${name}`, ' ')
  }
  return [...ids]
}
