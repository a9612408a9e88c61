import type { Answer } from './History'
import type { MessageList } from './MessageList'
import { failureOf, pageOf, savePage, showPage } from './pages'

/** Loads the page before the oldest message. */
export async function fetchOlder(list: MessageList, size?: number): Promise<Answer> {
  const before = list.history.range?.oldest
  if (before === undefined) return 'missing'
  const guard = list.loads.next()
  return list.recentChanges.during(async (upToDate) => {
    const [deletedIds, reply] = await Promise.all([
      list.hidden.load(),
      list.parts.chats.getMessages(list.chatId, before, size),
    ])
    if (guard.stale) return 'complete'
    if (reply.code !== 0 || !reply.data) return failureOf(reply)

    const page = pageOf(list, reply.data, upToDate)
    const kept = list.state.filter(({ seq }) => seq <= 0 || seq >= before)
    const older = list.state.filter(({ seq }) => seq > 0 && seq <= page.newest)
    showPage(list, page, { current: [...kept, ...older], kept, deletedIds })
    const newest = list.history.range?.newest ?? before
    const leadsBack = page.oldest < before
    list.history.covers(Math.min(before, page.oldest), newest, page.hasMore && leadsBack)
    void savePage(list, page)
    return 'complete'
  })
}
