import type { MessageItem } from '../MessageItem'
import { walletMessageKey } from '../walletMessageKey'

/** Leaves one row for each red packet and transfer: the server's, once it is there. */
export function dedupeWalletMessages(rows: readonly MessageItem[]): MessageItem[] {
  const places = new Map<string, number>()
  const result: MessageItem[] = []
  for (const row of rows) {
    const key = walletMessageKey(row)
    const place = key === undefined ? undefined : places.get(key)
    if (place !== undefined) {
      if (isBetter(row, result[place]!)) result[place] = row
      continue
    }
    if (key !== undefined) places.set(key, result.length)
    result.push(row)
  }
  return result
}

function isBetter(row: MessageItem, kept: MessageItem): boolean {
  return row.seq > kept.seq || (kept.id.startsWith('local_') && !row.id.startsWith('local_'))
}
