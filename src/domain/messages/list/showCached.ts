import { copyWith, type MessageItem } from '../MessageItem'
import { isPending } from '../sending/outgoing'
import { finishSending } from '../sending/resend'
import { reconcileBurnState } from './burning'
import { dedupeWalletMessages } from './dedupeWalletMessages'
import type { MessageList } from './MessageList'
import { mergeCachedMessageSnapshot } from './mergeCachedMessageSnapshot'

/** What was being sent when the client closed goes on being sent for so long; then its author decides. */
const STALE_AFTER_MS = 2 * 60_000

/** Fills the list, once, with what the device remembers. */
export function showCached(list: MessageList): Promise<void> {
  list.cached ??= load(list)
  return list.cached
}

async function load(list: MessageList): Promise<void> {
  const guard = list.loads.next()
  const [cached, deletedIds] = await Promise.all([
    list.cache.newest(),
    list.hidden.load(),
    list.burnStates.load(),
  ])
  const read = await Promise.all(cached.map((row) => withoutStaleSend(list, row)))
  const rows = read.filter((row) => !list.cache.hasRemoved(row.id))
  if (guard.stale || rows.length === 0) return
  const shown = new Set(list.state.map((row) => row.id))
  const burning = rows.map((row) => list.burnStates.apply(row))
  const merged = mergeCachedMessageSnapshot(list.state, dedupeWalletMessages(burning), deletedIds)
  list.publish(dedupeWalletMessages(merged))
  reconcileBurnState(list)
  // The oldest first, as they were written.
  for (const row of list.state.toReversed()) if (!shown.has(row.id)) void goOnSending(list, row)
}

async function withoutStaleSend(list: MessageList, row: MessageItem): Promise<MessageItem> {
  const isStale = row.status === 'sending' && Date.now() - row.createdAt.getTime() >= STALE_AFTER_MS
  if (!isStale || (await list.queue.holds(row.id))) return row
  return copyWith(row, { status: 'failed' })
}

/** Texts lie in the queue, which sends them. */
async function goOnSending(list: MessageList, row: MessageItem): Promise<void> {
  if (row.status !== 'sending' || (await list.queue.holds(row.id))) return
  if (isPending(list, row.id)) await finishSending(list, row)
}
