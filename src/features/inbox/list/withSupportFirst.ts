import type { ChatItem } from '@/domain/chats/ChatItem'
import type { InboxRow } from './InboxRow'

/** Puts the conversation with the official support above all other unpinned ones. */
export function withSupportFirst(
  rows: readonly InboxRow[],
  support: ChatItem | undefined,
): readonly InboxRow[] {
  if (!support || support.isPinned) return rows
  const isSupport = (row: InboxRow) => typeof row === 'object' && row.chat.id === support.id
  const row = rows.find(isSupport)
  if (!row) return rows
  const others = rows.filter((other) => other !== row)
  const place = others.findIndex((other) => typeof other === 'object' && !other.chat.isPinned)
  return others.toSpliced(place < 0 ? others.length : place, 0, row)
}
