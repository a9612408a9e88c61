import type { MessageList } from '../list/MessageList'
import { isUnsent } from '../MessageItem'
import { markFailed, markSent } from './outgoing'

/** Shows how the texts end that wait for the network; answers how to stop. */
export function followQueue(list: MessageList): () => void {
  return list.queue.outcomes.add(({ queued, sent }) => {
    const row = list.row(queued.id)
    if (queued.owner !== list.userId || !row || !isUnsent(row)) return
    if (sent) markSent(list, row.id, sent)
    else markFailed(list, row.id)
  })
}
