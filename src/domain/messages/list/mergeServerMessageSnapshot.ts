import type { MessageItem } from '../MessageItem'
import { walletMessageKey } from '../walletMessageKey'
import { sortMessageItemsNewestFirst } from './sortMessageItemsNewestFirst'

export interface ServerSnapshot {
  page: readonly MessageItem[]
  deletedIds: ReadonlySet<string>
  /** Rows that came in while the page was on its way. */
  keptIds: ReadonlySet<string>
  /** Older messages exist beyond the page. */
  hasMore: boolean
}

/** The page decides which confirmed messages exist within its own range; all others stay. */
export function mergeServerMessageSnapshot(
  current: readonly MessageItem[],
  snapshot: ServerSnapshot,
): MessageItem[] {
  const { deletedIds, keptIds, hasMore } = snapshot
  const page = withKnownWalletRows(snapshot.page, current).filter(({ id }) => !deletedIds.has(id))
  const pageIds = new Set(page.map((row) => row.id))
  const pageKeys = new Set(page.map(walletMessageKey))
  const seqs = page.map((row) => row.seq).filter((seq) => seq > 0)
  const lowest = hasMore ? Math.min(...seqs) : 0
  const highest = seqs.length > 0 ? Math.max(...seqs) : Number.POSITIVE_INFINITY

  const stays = (row: MessageItem) => {
    if (deletedIds.has(row.id) || pageIds.has(row.id)) return false
    const key = walletMessageKey(row)
    if (key !== undefined && pageKeys.has(key)) return false
    if (keptIds.has(row.id) || row.status === 'sending' || row.status === 'failed') return true
    return row.seq > 0 && (row.seq < lowest || row.seq > highest)
  }
  return sortMessageItemsNewestFirst([...current.filter(stays), ...page])
}

/** The server may still list a wallet message without the number that its live event brought. */
function withKnownWalletRows(
  page: readonly MessageItem[],
  current: readonly MessageItem[],
): MessageItem[] {
  const confirmed = new Map(current.filter((row) => row.seq > 0).map((row) => [row.id, row]))
  return page.map((row) => {
    const known = row.seq === 0 && walletMessageKey(row) ? confirmed.get(row.id) : undefined
    return known ?? row
  })
}
