import type { Moment } from '@/domain/moments/Moment'

/** A place in the feed; one without a moment takes no room. */
export interface FeedRow {
  readonly id: string
  readonly moment?: Moment | undefined
}

/**
 * The rows for another state of the feed. The list knows heights by their place: what has gone leaves
 * its place empty, so that nothing moves that is on the screen.
 */
export function feedRows(before: readonly FeedRow[], moments: readonly Moment[]): FeedRow[] {
  let next = 0
  const kept = before.map(({ id }): FeedRow => {
    const moment = moments[next]
    if (moment?.id !== id) return { id }
    next++
    return { id, moment }
  })
  const known = new Set(before.map(({ id }) => id))
  const added = moments.slice(next)
  const isNewFeed = next === 0 || added.some(({ id }) => known.has(id))
  return [...(isNewFeed ? [] : kept), ...(isNewFeed ? moments : added).map(rowOf)]
}

const rowOf = (moment: Moment): FeedRow => ({ id: moment.id, moment })
