import { isClosedMessageText } from '@/domain/chatService/closedMessageText'
import type { ChatItem } from '../ChatItem'
import { mergeInFlightChatUpdate } from './mergeInFlightChatUpdate'

export type RowsById = ReadonlyMap<string, ChatItem>

export const byId = (rows: readonly ChatItem[]): RowsById =>
  new Map(rows.map((row) => [row.id, row]))

interface Answer {
  readonly rows: readonly ChatItem[]
  /** The server has more conversations than these. */
  readonly isPartial: boolean
}

/**
 * The list as the server has it, with what has happened since it was asked.
 *
 * @param before the rows when the request went out
 * @param live the rows now
 */
export function mergeServerList(
  { rows, isPartial }: Answer,
  before: RowsById,
  live: RowsById,
): ChatItem[] {
  // A conversation that moves down while the pages are read stands on two of them.
  const listed = new Map<string, ChatItem>()
  for (const row of rows) if (!listed.has(row.id)) listed.set(row.id, row)

  // One that moves up stands on none.
  const hasMoved = (row: ChatItem) => row.lastMessageTime !== before.get(row.id)?.lastMessageTime
  const isKept = (row: ChatItem) =>
    !listed.has(row.id) && (isPartial || !before.has(row.id) || hasMoved(row))

  const merged = [...listed.values()].flatMap((row) => {
    const shown = live.get(row.id)
    const current = mergeInFlightChatUpdate(row, before.get(row.id), shown)
    return current ? withReadablePreview(current, shown) : []
  })
  return [...merged, ...[...live.values()].filter(isKept)]
}

/** The server lists an encrypted message without its words, which this device may have read. */
function withReadablePreview(row: ChatItem, shown: ChatItem | undefined): ChatItem {
  const isSameMessage = row.lastMessageSeq > 0 && shown?.lastActivity === row.lastActivity
  const isWordless = !row.lastMessage || isClosedMessageText(row.lastMessage)
  return isSameMessage && isWordless ? row.copyWith({ lastMessage: shown.lastMessage }) : row
}
