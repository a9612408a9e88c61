import { fromApiMessage } from '../fromApiMessage'
import { isUnsent } from '../MessageItem'
import { reconcileBurnState } from './burning'
import { dedupeWalletMessages } from './dedupeWalletMessages'
import type { MessageList } from './MessageList'
import type { RowChange } from './RecentChanges'
import { markAsReadUpToSeq } from './reading'
import { sortMessageItemsNewestFirst } from './sortMessageItemsNewestFirst'

/**
 * Fetches everything after the last message that is known without a gap. Own messages, sent while
 * others were missed, do not count: the list would never learn of those before them.
 */
export function fetchMissed(list: MessageList): Promise<void> {
  const { running } = list
  running.catchUp ??= run(list).finally(() => {
    running.catchUp = undefined
  })
  return running.catchUp
}

async function run(list: MessageList): Promise<void> {
  try {
    await list.recentChanges.during((upToDate) => fetchAfter(list, upToDate))
  } catch (error) {
    console.debug('[Message] Delta sync error:', error)
  }
}

async function fetchAfter(list: MessageList, upToDate: RowChange): Promise<void> {
  const lastSeq = list.loaded?.newest ?? 0
  const guard = list.loads.next()
  console.debug(`[Message] Delta sync: chatId=${list.chatId}, lastSeq=${lastSeq}`)
  const [deletedIds, { code, data = [] }] = await Promise.all([
    list.hidden.load(),
    list.parts.chats.syncMessages(list.chatId, lastSeq),
  ])
  if (guard.stale || code !== 0) return

  const missed = data
    .filter((message) => !deletedIds.has(message.msgId))
    .map((message) => upToDate(list.asShown(fromApiMessage(message, list.userId))))
  const added = missed.filter(({ id }) => {
    const known = list.row(id)
    return !known || isUnsent(known)
  })
  if (list.loaded) {
    list.loaded.newest = Math.max(list.loaded.newest, ...data.map((message) => message.seq))
  }
  if (added.length === 0) return

  console.debug(`[Message] Delta sync: got ${added.length} new messages`)
  const ids = new Set(added.map((row) => row.id))
  list.dequeueArrived(added)
  const others = list.state.filter((row) => !ids.has(row.id))
  list.publish(sortMessageItemsNewestFirst(dedupeWalletMessages([...added, ...others])))
  reconcileBurnState(list)
  void list.cache.save(added)
  if (list.isActive) markAsReadUpToSeq(list, Math.max(...added.map((row) => row.seq)))
}
