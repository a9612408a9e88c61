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
  const known = new Set(before.map(({ id }) => id))
  const isKnown = ({ id }: Moment) => known.has(id)
  const news = moments.slice(0, Math.max(0, moments.findIndex(isKnown)))
  let next = news.length
  const kept = before.map(({ id }): FeedRow => {
    const moment = moments[next]
    if (moment?.id !== id) return { id }
    next++
    return { id, moment }
  })
  const added = moments.slice(next)
  if (next === news.length || added.some(isKnown)) return moments.map(rowOf)
  // Empty places at the end would leave room for what stood there until they are drawn.
  const end = kept.findLastIndex(({ moment }) => moment) + 1
  return [...news.map(rowOf), ...kept.slice(0, end), ...added.map(rowOf)]
}

const rowOf = (moment: Moment): FeedRow => ({ id: moment.id, moment })
