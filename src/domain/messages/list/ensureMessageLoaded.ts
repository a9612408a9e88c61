import type { Guard } from '@/core/utils/Guard'
import type { MessageList } from './MessageList'

/** The most pages that are looked through for one message, and how many messages each one holds. */
const SEARCHED_PAGES = 20
const SEARCHED_PAGE_SIZE = 100

/** Pages back until the message is there, or nobody wants it any more; false when it is not found. */
export async function ensureMessageLoaded(
  list: MessageList,
  id: string,
  guard?: Guard,
): Promise<boolean> {
  const { history } = list
  // It may be among those that are on their way.
  if (!list.row(id)) await history.settled()
  for (let page = 0; page < SEARCHED_PAGES && !list.row(id) && !guard?.stale; page++) {
    const before = history.range?.oldest
    await history.loadOlder(SEARCHED_PAGE_SIZE)
    if (history.range?.oldest === before) break
  }
  return list.row(id) !== undefined
}
