import type { ChatItem } from '../ChatItem'

/** Puts the old object in the place of each row that looks as before, so that nobody draws it again. */
export function keepSameRows(
  rows: readonly ChatItem[],
  shown: ReadonlyMap<string, ChatItem>,
): readonly ChatItem[] {
  return rows.map((row) => {
    const old = shown.get(row.id)
    return old && isSameRow(row, old) ? old : row
  })
}

function isSameRow(a: ChatItem, b: ChatItem): boolean {
  const before = valuesOf(b)
  return valuesOf(a).every((value, index) => isSame(value, before[index]))
}

/** A row from the server does not know when its conversation was made. */
const valuesOf = (row: ChatItem): unknown[] => Object.values({ ...row, createdAt: undefined })

const isSame = (a: unknown, b: unknown) =>
  a === b || (a instanceof Date && b instanceof Date && a.getTime() === b.getTime())
