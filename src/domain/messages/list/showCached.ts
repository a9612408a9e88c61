import { copyWith, type MessageItem } from '../MessageItem'
import { reconcileBurnState } from './burning'
import { dedupeWalletMessages } from './dedupeWalletMessages'
import type { MessageList } from './MessageList'
import { mergeCachedMessageSnapshot } from './mergeCachedMessageSnapshot'

/** Milliseconds. After that long nobody is sending a message any more: the client was closed meanwhile. */
const STALE_AFTER = 2 * 60_000

/** Fills the list, once, with what the device remembers. */
export function showCached(list: MessageList): Promise<void> {
  list.running.local ??= load(list)
  return list.running.local
}

async function load(list: MessageList): Promise<void> {
  const guard = list.loads.next()
  const [cached, deletedIds] = await Promise.all([
    list.cache.newest(),
    list.hidden.load(),
    list.burnStates.load(),
  ])
  if (guard.stale || cached.length === 0) return
  const rows = cached.map((row) => list.burnStates.apply(withoutStaleSend(row)))
  const merged = mergeCachedMessageSnapshot(list.state, dedupeWalletMessages(rows), deletedIds)
  list.publish(dedupeWalletMessages(merged))
  reconcileBurnState(list)
}

function withoutStaleSend(row: MessageItem): MessageItem {
  const isStale = row.status === 'sending' && Date.now() - row.createdAt.getTime() >= STALE_AFTER
  return isStale ? copyWith(row, { status: 'failed' }) : row
}
