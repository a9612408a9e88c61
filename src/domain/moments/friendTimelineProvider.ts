import { providerFamily } from '@/core/container/provider'
import { type FriendOfViewer, friendMomentsProvider } from './friendMomentsProvider'
import type { Moment } from './Moment'
import { isGone } from './MomentState'
import { momentProvider } from './momentProvider'

export interface FriendTimeline {
  readonly moments: readonly Moment[]
  /** What stands below the moments, if anything. */
  readonly end?: 'loading' | 'failed' | 'more'
  /** The page that this speaks of. */
  readonly endPage: number
}

/** The first pages of what a friend has posted, as one list. */
export const friendTimelineProvider = providerFamily(
  (ref, { pages, ...friend }: FriendOfViewer & { pages: number }): FriendTimeline => {
    const gone = ref.watch(momentProvider, (feed) => feed.gone)
    const moments = new Map<string, Moment>()
    const upTo = (endPage: number, end?: FriendTimeline['end']) => ({
      moments: [...moments.values()],
      end,
      endPage,
    })
    for (let page = 1; page <= pages; page++) {
      const { status, value } = ref.watch(friendMomentsProvider({ ...friend, page }))
      // A page that something was posted before begins with what the last one ended with.
      for (const moment of value?.items ?? []) {
        if (!moments.has(moment.id) && !isGone({ gone }, moment)) moments.set(moment.id, moment)
      }
      if (status === 'failed') return upTo(page, 'failed')
      if (!value) return upTo(page, 'loading')
      if (!value.hasMore) return upTo(page)
    }
    return upTo(pages, 'more')
  },
)
