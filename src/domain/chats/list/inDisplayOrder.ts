import type { ChatItem } from '../ChatItem'
import type { ChatListState } from '../ChatListState'

/** Pinned ones apart, the latest message first. */
export function inDisplayOrder(
  rows: readonly ChatItem[],
): Pick<ChatListState, 'pinnedChats' | 'regularChats'> {
  const sorted = rows.toSorted((a, b) => b.lastActivity - a.lastActivity)
  return {
    pinnedChats: sorted.filter((row) => row.isPinned),
    regularChats: sorted.filter((row) => !row.isPinned),
  }
}
