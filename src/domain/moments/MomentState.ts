import type { Moment } from './Moment'

export interface MomentState {
  /** The feed, the newest first. */
  readonly moments: readonly Moment[]
  readonly isLoading: boolean
  readonly isLoadingMore: boolean
  /** The next page was asked for and did not come. */
  readonly hasMoreFailed: boolean
  readonly hasMore: boolean
  /** A first page was asked for and answered, whatever the answer. */
  readonly isInitialized: boolean
  /** Why the first page is missing, for the user. */
  readonly error?: string | undefined
  /** What others did since the user last looked at the notifications. */
  readonly unreadCount: number
  /** Moments and authors that the user has deleted, hidden or blocked: no list shows them any more. */
  readonly gone: ReadonlySet<string>
  /** What the server is taking out of the feed at present; named as in `gone`. */
  readonly leaving: ReadonlySet<string>
  /** What the user has liked, or likes no more, since the client started. */
  readonly likes: ReadonlyMap<string, boolean>
}

export const emptyFeed: MomentState = {
  moments: [],
  isLoading: false,
  isLoadingMore: false,
  hasMoreFailed: false,
  hasMore: true,
  isInitialized: false,
  unreadCount: 0,
  gone: new Set(),
  leaving: new Set(),
  likes: new Map(),
}

export const goneMoment = (id: string) => `moment ${id}`
export const goneAuthor = (userId: string) => `author ${userId}`

/** For lists beside the feed: search results, liked moments, somebody's timeline. */
export function isGone(
  { gone }: Pick<MomentState, 'gone'>,
  { id, userId }: Pick<Moment, 'id' | 'userId'>,
) {
  return gone.has(goneMoment(id)) || gone.has(goneAuthor(userId))
}

/** The user has asked for its end, and the server has not answered yet. */
export const isLeaving = ({ leaving }: Pick<MomentState, 'leaving'>, moment: Moment): boolean =>
  isGone({ gone: leaving }, moment)

/** A moment of any list as it is now: the feed knows it best, and the user's own like counts everywhere. */
export function currentMoment({ moments, likes }: MomentState, moment: Moment): Moment {
  const known = moments.find(({ id }) => id === moment.id)
  return known ?? withLike(moment, likes.get(moment.id) ?? moment.isLiked)
}

export function withLike(moment: Moment, isLiked: boolean): Moment {
  if (moment.isLiked === isLiked) return moment
  const likeCount = Math.max(0, moment.likeCount + (isLiked ? 1 : -1))
  return { ...moment, isLiked, likeCount }
}
