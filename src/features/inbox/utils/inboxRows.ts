import type { ChatListState } from '../models/ChatListState'
import type { InboxRow, InboxUtilityRow } from '../models/InboxRow'

export interface InboxUtilities {
  readonly includeFileAssistant?: boolean
  /** Of its newest item; absent without any. */
  readonly fileAssistantTime?: Date
  readonly includeBulletin?: boolean
  readonly bulletinTime?: Date
  /** In the order in which the user pinned them. */
  readonly pinnedRows?: Iterable<InboxUtilityRow>
}

/**
 * The conversations in their order, and the utilities among the unpinned ones, by time; last without
 * one. Pinned utilities stand above everything, the latest pin first.
 */
export function inboxRows(
  { pinnedChats, regularChats }: Pick<ChatListState, 'pinnedChats' | 'regularChats'>,
  utilities: InboxUtilities,
): readonly InboxRow[] {
  const times = { fileAssistant: utilities.fileAssistantTime, bulletin: utilities.bulletinTime }
  const timeOf = (row: InboxRow) =>
    (typeof row === 'string' ? times[row] : row.chat.lastMessageTime)?.getTime()

  let others: readonly InboxRow[] = regularChats.map((chat) => ({ chat }))
  const insert = (row: InboxUtilityRow, comesBefore: (time: number, other: number) => boolean) => {
    const time = timeOf(row)
    const place = others.findIndex((other) => {
      const otherTime = timeOf(other)
      return time !== undefined && (otherTime === undefined || comesBefore(time, otherTime))
    })
    others = others.toSpliced(place < 0 ? others.length : place, 0, row)
  }
  if (utilities.includeFileAssistant) insert('fileAssistant', (time, other) => time >= other)
  if (utilities.includeBulletin) insert('bulletin', (time, other) => time > other)

  let rows: readonly InboxRow[] = [...pinnedChats.map((chat) => ({ chat })), ...others]
  for (const pinned of utilities.pinnedRows ?? []) {
    if (rows.includes(pinned)) rows = [pinned, ...rows.filter((row) => row !== pinned)]
  }
  return rows
}
