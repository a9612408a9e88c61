import { localized } from '@/core/i18n/localized'
import { isSameDay } from '@/core/utils/days'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import type { MessageItem } from '@/domain/messages/MessageItem'
import type { People } from './People'
import { quoteReader } from './quoteReader'

/** One row of the timeline. */
export interface MessageRow {
  readonly id: string
  /** With the names that the user knows people by, and with what it really quotes. */
  readonly message: MessageItem
  /** The message as the list holds it. */
  readonly source: MessageItem
  /** Messages that one person writes in one go stand close together. */
  readonly isFirstOfRun: boolean
  readonly isLastOfRun: boolean
  /** The first message of its day. */
  readonly startsDay: boolean
  readonly avatar: string | undefined
}

export interface RowSources {
  /** Newest first. */
  readonly messages: readonly MessageItem[]
  readonly people: People
  readonly today: Date
}

/** Such a pause ends a run; milliseconds. */
const PAUSE_MS = 6 * 60_000

/** The rows, oldest first. One that shows the same as before is the same object, and not drawn again. */
export function messageRows(
  { messages, people, today }: RowSources,
  before: readonly MessageRow[],
): readonly MessageRow[] {
  const known = new Map(before.map((row) => [row.id, row]))
  const avatars = avatarsOf(messages, people)
  const nameOf = nameReader(people)
  const quoteOf = quoteReader(messages, nameOf)
  const rows = messages.map((source, index): MessageRow => {
    const older = messages[index + 1]
    const newer = messages[index - 1]
    const old = known.get(source.id)
    const next: MessageRow = {
      id: source.id,
      source,
      message: shownMessage(source, old, {
        senderName: nameOf(source),
        replyTo: source.replyTo && quoteOf(source.replyTo),
      }),
      isFirstOfRun: !older || !areOneRun(older, source),
      isLastOfRun: !newer || !areOneRun(source, newer),
      startsDay: !isSameDay(source.createdAt, older?.createdAt ?? today),
      avatar: source.isMe ? undefined : avatars.get(source.senderId),
    }
    return old && isSame(old, next) ? old : next
  })
  return rows.reverse()
}

function areOneRun(older: MessageItem, newer: MessageItem): boolean {
  const pause = newer.createdAt.getTime() - older.createdAt.getTime()
  return older.senderId === newer.senderId && pause < PAUSE_MS
}

function isSame(a: MessageRow, b: MessageRow): boolean {
  return (
    a.message === b.message &&
    a.source === b.source &&
    a.isFirstOfRun === b.isFirstOfRun &&
    a.isLastOfRun === b.isLastOfRun &&
    a.startsDay === b.startsDay &&
    a.avatar === b.avatar
  )
}

type Shown = Pick<MessageItem, 'senderName' | 'replyTo'>

function shownMessage(source: MessageItem, old: MessageRow | undefined, shown: Shown): MessageItem {
  if (isShown(source, shown)) return source
  if (old?.source === source && isShown(old.message, shown)) return old.message
  return { ...source, ...shown }
}

const isShown = (message: MessageItem, { senderName, replyTo }: Shown) =>
  message.senderName === senderName &&
  message.replyTo?.senderName === replyTo?.senderName &&
  message.replyTo?.content === replyTo?.content

/** Thousands of messages have few senders: each name is looked at once. */
function nameReader({ names }: People): (message: MessageItem) => string {
  const me = localized({ zhCN: '我', zhTW: '我', en: 'Me' })
  const someone = localized({ zhCN: '用户', zhTW: '用戶', en: 'User' })
  const shown = { mine: new Map<string, string>(), others: new Map<string, string>() }
  return ({ senderId, senderName, isMe }) => {
    const given = names.get(senderId) ?? senderName
    const kept = isMe ? shown.mine : shown.others
    const name = kept.get(given) ?? publicDisplayName(given, isMe ? me : someone)
    kept.set(given, name)
    return name
  }
}

/** The contacts' pictures, and for everybody else the one on their newest message. */
function avatarsOf(messages: readonly MessageItem[], people: People): ReadonlyMap<string, string> {
  const avatars = new Map(people.avatars)
  for (const { isMe, senderId, senderAvatar } of messages) {
    if (!isMe && senderId && senderAvatar && !avatars.has(senderId)) {
      avatars.set(senderId, senderAvatar)
    }
  }
  return avatars
}
