import type { ChatListState } from '@/domain/chats/ChatListState'
import type { InboxRow, InboxUtilityRow } from './InboxRow'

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
  /** A new conversation without a time may head the list: only what has one counts. */
  const insertAfter = (
    row: InboxUtilityRow,
    staysAbove: (other: number, own: number) => boolean,
  ) => {
    const own = timeOf(row)
    const last = others.findLastIndex((other) => {
      const time = timeOf(other)
      return own !== undefined && time !== undefined && staysAbove(time, own)
    })
    others = others.toSpliced(own === undefined ? others.length : last + 1, 0, row)
  }
  if (utilities.includeFileAssistant) insertAfter('fileAssistant', (other, own) => other > own)
  if (utilities.includeBulletin) insertAfter('bulletin', (other, own) => other >= own)

  let rows: readonly InboxRow[] = [...pinnedChats.map((chat) => ({ chat })), ...others]
  for (const pinned of utilities.pinnedRows ?? []) {
    if (rows.includes(pinned)) rows = [pinned, ...rows.filter((row) => row !== pinned)]
  }
  return rows
}
