import type { ChatItem } from '../ChatItem'

/** Whether both lists hold the same objects in the same order. */
export function haveSameRows(a: readonly ChatItem[], b: readonly ChatItem[]): boolean {
  return a.length === b.length && a.every((row, index) => row === b[index])
}
