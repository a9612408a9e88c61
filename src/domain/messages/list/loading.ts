import { delay } from '@/core/utils/delay'
import type { Guard } from '@/core/utils/Guard'
import type { Message } from '@/domain/chatService/models/Message'
import { fromApiMessage } from '../fromApiMessage'
import { isUnsent, type MessageItem } from '../MessageItem'
import { reconcileBurnState } from './burning'
import { dedupeWalletMessages } from './dedupeWalletMessages'
import { fetchMissed } from './fetchMissed'
import type { MessageList } from './MessageList'
import { prefetchMediaThumbnails } from './mediaHousekeeping'
import { mergeServerMessageSnapshot } from './mergeServerMessageSnapshot'
import type { RowChange } from './RecentChanges'
import { markAsReadUpToSeq } from './reading'
import { showCached } from './showCached'
import { withoutRowsBeyondGap } from './withoutRowsBeyondGap'

/** The server's page holds this many messages as long as there are more. */
const PAGE_SIZE = 30
const SAVE_DELAY = 200
const READ_DELAY = 100
const PREFETCHED_ROWS = 5

interface Page {
  readonly rows: readonly MessageItem[]
  /** The numbers that the page covers, also those of messages that the user has deleted. */
  readonly oldest: number
  readonly newest: number
  readonly hasMore: boolean
}

/** The conversation is on screen; while its first page is on its way, nobody needs another one. */
export async function initialize(list: MessageList): Promise<void> {
  if (!list.mounted) return
  list.isActive = true
  const { running } = list
  running.first ??= loadMessages(list).finally(() => {
    running.first = undefined
  })
  await running.first
}

/** Loads the newest page. A failure leaves what is there. */
export async function loadMessages(list: MessageList): Promise<void> {
  const guard = list.loads.next()
  try {
    await showCached(list)
    if (!guard.stale) await list.recentChanges.during((change) => loadNewest(list, guard, change))
  } catch (error) {
    console.debug('[Message] loadMessages error:', error)
  }
}

async function loadNewest(list: MessageList, guard: Guard, upToDate: RowChange): Promise<void> {
  const sentBefore = new Set(list.state.filter((row) => !isUnsent(row)).map((row) => row.id))
  const [deletedIds, reply] = await Promise.all([
    list.hidden.load(),
    list.parts.chats.getMessages(list.chatId),
  ])
  if (guard.stale || reply.code !== 0 || !reply.data) return

  const page = pageOf(list, reply.data, upToDate)
  if (isOutdated(list, page)) return
  const arrived = list.state.filter((row) => !sentBefore.has(row.id))
  const isFirst = !list.loaded && page.hasMore
  const current = isFirst ? withoutRowsBeyondGap(list.state, page.oldest) : list.state
  showPage(list, page, { current, kept: arrived, deletedIds })
  noteNewest(list, page)
  void finishLoading(list, guard, page)
}

interface Surroundings {
  /** What the list shows, without rows that the page has made void. */
  readonly current: readonly MessageItem[]
  /** Those of them that the page cannot know. */
  readonly kept: readonly MessageItem[]
  readonly deletedIds: ReadonlySet<string>
}

function showPage(
  list: MessageList,
  { rows, hasMore }: Page,
  { current, kept, deletedIds }: Surroundings,
): void {
  const keptIds = new Set(kept.map((row) => row.id))
  const snapshot = { page: rows, deletedIds, keptIds, hasMore }
  list.dequeueArrived(rows)
  list.publish(dedupeWalletMessages(mergeServerMessageSnapshot(current, snapshot)))
  reconcileBurnState(list)
}

function pageOf(list: MessageList, messages: readonly Message[], upToDate: RowChange): Page {
  const rows = messages.map((message) =>
    upToDate(list.asShown(fromApiMessage(message, list.userId))),
  )
  const seqs = rows.map((row) => row.seq).filter((seq) => seq > 0)
  return {
    rows,
    oldest: seqs.length > 0 ? Math.min(...seqs) : 1,
    newest: Math.max(0, ...seqs),
    hasMore: seqs.length >= PAGE_SIZE,
  }
}

/** Two loads may overtake each other; the older page ends where the list does not even begin. */
const isOutdated = ({ loaded }: MessageList, { newest }: Page) =>
  loaded !== undefined && newest > 0 && newest < loaded.oldest - 1

function noteNewest(list: MessageList, { oldest, newest, hasMore }: Page): void {
  const { loaded } = list
  if (!loaded || !hasMore) {
    list.loaded = { oldest, newest: Math.max(newest, loaded?.newest ?? 0) }
    list.hasMore = hasMore
  } else if (oldest <= loaded.newest + 1) {
    loaded.newest = Math.max(newest, loaded.newest)
  } else {
    // More has been missed than one page holds.
    void fetchMissed(list)
  }
}

/** What can wait until the page is on screen. */
async function finishLoading(list: MessageList, guard: Guard, page: Page): Promise<void> {
  void prefetchMediaThumbnails(guard, page.rows.slice(0, PREFETCHED_ROWS))
  await delay(READ_DELAY)
  if (guard.stale) return
  if (list.isActive) markAsReadUpToSeq(list, page.newest)
  await delay(SAVE_DELAY - READ_DELAY)
  if (!guard.stale) await savePage(list, page)
}

/** As the list shows it: without what the user has deleted. */
function savePage(list: MessageList, { rows }: Page): Promise<void> {
  const ids = new Set(rows.map((row) => row.id))
  return list.cache.save(list.state.filter((row) => ids.has(row.id)))
}

/** Loads the page before the oldest one; whoever asks meanwhile waits for the same page. */
export async function loadMoreMessages(list: MessageList): Promise<void> {
  if (!list.mounted || !list.hasMore) return
  const { running } = list
  running.older ??= loadOlder(list).finally(() => {
    running.older = undefined
  })
  await running.older
}

async function loadOlder(list: MessageList): Promise<void> {
  const before = list.loaded?.oldest
  if (before === undefined) return loadMessages(list)
  const guard = list.loads.next()
  try {
    await list.recentChanges.during((change) => loadBefore(list, before, guard, change))
  } catch (error) {
    console.debug('[Message] loadMoreMessages failed:', error)
  }
}

async function loadBefore(
  list: MessageList,
  before: number,
  guard: Guard,
  upToDate: RowChange,
): Promise<void> {
  const [deletedIds, reply] = await Promise.all([
    list.hidden.load(),
    list.parts.chats.getMessages(list.chatId, before),
  ])
  if (guard.stale || reply.code !== 0 || !reply.data) return

  const page = pageOf(list, reply.data, upToDate)
  const kept = list.state.filter(({ seq }) => seq <= 0 || seq >= before)
  const older = list.state.filter(({ seq }) => seq > 0 && seq <= page.newest)
  showPage(list, page, { current: [...kept, ...older], kept, deletedIds })
  list.loaded = { oldest: Math.min(before, page.oldest), newest: list.loaded?.newest ?? before }
  list.hasMore = page.hasMore
  void savePage(list, page)
}

/** The most pages that are looked through for one message. */
const SEARCHED_PAGES = 20

export async function ensureMessageLoaded(list: MessageList, id: string): Promise<boolean> {
  // It may be among those that are being caught up on.
  if (!list.row(id)) await list.running.catchUp
  for (let page = 0; page < SEARCHED_PAGES && !list.row(id); page++) {
    const before = list.loaded?.oldest
    await loadMoreMessages(list)
    if (list.loaded?.oldest === before) break
  }
  return list.row(id) !== undefined
}
