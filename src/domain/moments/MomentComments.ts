import { Notifier } from '@/core/container/Notifier'
import { Guards } from '@/core/utils/Guard'
import type { Comment } from './Comment'
import type { Commented, MomentNotifier } from './MomentNotifier'

export interface CommentsState {
  /** The newest first. */
  readonly comments: readonly Comment[]
  readonly status: 'loading' | 'ready' | 'failed'
  readonly isSending: boolean
  /** How many the user has written since this was opened. */
  readonly written: number
}

type Feed = Pick<MomentNotifier, 'getComments' | 'addComment' | 'countComment' | 'unsentComments'>

/** What was said to one moment. */
export class MomentComments extends Notifier<CommentsState> {
  private readonly loads = new Guards(() => this.mounted)
  /** What could not be sent after the user had left; empty for none. */
  readonly left: string

  /** @param ownId the number of the signed-in user */
  constructor(
    private readonly id: string,
    private readonly ownId: string,
    private readonly feed: Feed,
  ) {
    super({ comments: [], status: 'loading', isSending: false, written: 0 })
    const unsent = feed.unsentComments.get(id)
    this.left = unsent?.isLeft ? unsent.text : ''
    void this.load()
  }

  async load(): Promise<void> {
    const guard = this.loads.newest()
    this.patch({ status: 'loading' })
    try {
      const comments = await this.feed.getComments(this.id, guard.signal)
      if (!guard.stale) this.patch({ comments, status: 'ready' })
    } catch {
      if (!guard.stale) this.patch({ status: 'failed' })
    }
  }

  /** Undefined while another comment is on its way. */
  async send(text: string): Promise<Commented | undefined> {
    if (this.state.isSending) return undefined
    this.patch({ isSending: true })
    const outcome = (await this.findUnanswered(text)) ?? (await this.deliver(text))
    this.patch({ isSending: false })
    if (!outcome.isSent) return outcome
    this.feed.unsentComments.delete(this.id)
    const { comments, status, written } = this.state
    this.patch({ written: written + 1 })
    // A list that is still on its way may have been written before this comment.
    if (outcome.comment && status === 'ready') {
      this.patch({ comments: [outcome.comment, ...comments] })
    } else void this.load()
    return outcome
  }

  private async deliver(text: string): Promise<Commented> {
    const { unsentComments } = this.feed
    const { status, comments } = this.state
    const before = status === 'ready' ? new Set(comments.map(({ id }) => id)) : undefined
    const outcome = await this.feed.addComment(this.id, text)
    if (outcome.isSent) return outcome
    const earlier = unsentComments.get(this.id)
    const known =
      (earlier?.text === text && earlier.known) || (outcome.isUnclear ? before : undefined)
    unsentComments.set(this.id, { text, known, isLeft: false })
    const found = await this.findUnanswered(text)
    if (!found) unsentComments.set(this.id, { text, known, isLeft: !this.mounted })
    return found ?? outcome
  }

  /** The server may have taken the same words before, and only its answer was lost. */
  private async findUnanswered(text: string): Promise<Commented | undefined> {
    const unsent = this.feed.unsentComments.get(this.id)
    if (unsent?.text !== text || !unsent.known) return undefined
    const { known } = unsent
    const comments = await this.feed.getComments(this.id).catch(() => [])
    const comment = comments.find(
      ({ id, userId, content }) =>
        !known.has(id) && userId === this.ownId && content.trim() === text.trim(),
    )
    if (comment) this.feed.countComment(this.id)
    return comment && { isSent: true, comment }
  }

  private patch(changes: Partial<CommentsState>): void {
    this.publish({ ...this.state, ...changes })
  }
}
