import type { MessageItem } from '../MessageItem'

/**
 * Drops the confirmed rows that are separated from a page by missing numbers. Left in place, they
 * would look like its neighbours; they come back with the older pages, and what lies between too.
 *
 * @param seq where the page begins
 */
export function withoutRowsBeyondGap(rows: readonly MessageItem[], seq: number): MessageItem[] {
  const seqs = new Set(rows.map((row) => row.seq))
  let oldest = seq
  while (seqs.has(oldest - 1)) oldest--
  return rows.filter((row) => row.seq <= 0 || row.seq >= oldest)
}
