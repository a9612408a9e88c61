import type { ChatItem } from '../models/ChatItem'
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

  const merged = [...listed.values()].flatMap(
    (row) => mergeInFlightChatUpdate(row, before.get(row.id), live.get(row.id)) ?? [],
  )
  return [...merged, ...[...live.values()].filter(isKept)]
}
