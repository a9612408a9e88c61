import type { ChatItem } from './ChatItem'

/** Puts the user's conversation with themselves first, unless the rows have it already. */
export function withSelfTarget(
  rows: readonly ChatItem[],
  target: ChatItem | undefined,
): readonly ChatItem[] {
  if (!target?.isSelf || !target.id) return rows
  if (rows.some((row) => row.isSelf || row.id === target.id)) return rows
  return [target, ...rows]
}
