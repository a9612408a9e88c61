import type { MessageItem } from '../MessageItem'
import { walletMessageKey } from '../walletMessageKey'
import { sortMessageItemsNewestFirst } from './sortMessageItemsNewestFirst'

/** Fills the list with what the device has; whatever the list holds already is newer. */
export function mergeCachedMessageSnapshot(
  current: readonly MessageItem[],
  cached: readonly MessageItem[],
  deletedIds: ReadonlySet<string>,
): MessageItem[] {
  const kept = current.filter((row) => !deletedIds.has(row.id))
  const ids = new Set(kept.map((row) => row.id))
  const keys = new Set(kept.map(walletMessageKey))
  const added = cached.filter((row) => {
    const key = walletMessageKey(row)
    if (deletedIds.has(row.id) || ids.has(row.id)) return false
    return key === undefined || !keys.has(key)
  })
  return sortMessageItemsNewestFirst([...kept, ...added])
}
