import type { Moment } from './Moment'

export interface MomentComment {
  readonly id: number
  readonly momentId: number
  readonly userId: string
  readonly content: string
  readonly createdAt: Date
}

export interface MomentLike {
  readonly id: number
  readonly momentId: number
  readonly userId: string
  readonly createdAt: Date
}

/** The picture above somebody's timeline, and how often it was changed. */
export interface MomentCover {
  readonly image: Buffer | undefined
  readonly version: number
}

/** What people post for others, and what those say to it. */
export class Moments {
  private readonly posts = new Map<number, Moment>()
  likes: MomentLike[] = []
  comments: MomentComment[] = []
  readonly covers = new Map<string, MomentCover>()
  /** Moments and authors that a user no longer wants to see, by the user's uuid. */
  private readonly hidden = new Map<string, Set<number | string>>()
  /** When a user last looked at the feed. */
  readonly viewedAt = new Map<string, Date>()
  private lastId = 0

  post(given: Partial<Moment> & Pick<Moment, 'userId' | 'content'>): Moment {
    const moment: Moment = {
      contentType: 1,
      mediaUrls: [],
      topics: [],
      visibility: 1,
      status: 1,
      createdAt: new Date(),
      ...given,
      id: this.nextId(),
    }
    this.posts.set(moment.id, moment)
    return moment
  }

  nextId(): number {
    this.lastId += 1
    return this.lastId
  }

  /** The newest first. */
  get all(): Moment[] {
    const newestFirst = (a: Moment, b: Moment) =>
      b.createdAt.getTime() - a.createdAt.getTime() || b.id - a.id
    return [...this.posts.values()].sort(newestFirst)
  }

  get(id: number): Moment | undefined {
    return this.posts.get(id)
  }

  remove(id: number) {
    this.posts.delete(id)
    this.likes = this.likes.filter(({ momentId }) => momentId !== id)
    this.comments = this.comments.filter(({ momentId }) => momentId !== id)
  }

  hide(userId: string, what: number | string) {
    this.hidden.set(userId, (this.hidden.get(userId) ?? new Set()).add(what))
  }

  isHidden(userId: string, moment: Moment): boolean {
    const hidden = this.hidden.get(userId)
    return hidden !== undefined && (hidden.has(moment.id) || hidden.has(moment.userId))
  }
}
