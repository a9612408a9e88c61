import { haveSameValues } from '@/core/utils/haveSameValues'
import type { ChatItem } from '../ChatItem'

/** Puts the old object in the place of each row that looks as before, so that nobody draws it again. */
export function keepSameRows(
  rows: readonly ChatItem[],
  shown: ReadonlyMap<string, ChatItem>,
): readonly ChatItem[] {
  return rows.map((row) => {
    const old = shown.get(row.id)
    // A row from the server does not know when its conversation was made.
    return old && haveSameValues(row, old, ['createdAt']) ? old : row
  })
}
