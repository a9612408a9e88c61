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

/** What was said to one moment. */
export class MomentComments extends Notifier<CommentsState> {
  private readonly loads = new Guards(() => this.mounted)

  constructor(
    private readonly id: string,
    private readonly feed: () => Pick<MomentNotifier, 'getComments' | 'addComment'>,
  ) {
    super({ comments: [], status: 'loading', isSending: false, written: 0 })
    void this.load()
  }

  async load(): Promise<void> {
    const guard = this.loads.newest()
    this.patch({ status: 'loading' })
    try {
      const comments = await this.feed().getComments(this.id, guard.signal)
      if (!guard.stale) this.patch({ comments, status: 'ready' })
    } catch {
      if (!guard.stale) this.patch({ status: 'failed' })
    }
  }

  /** Undefined while another comment is on its way. */
  async send(text: string): Promise<Commented | undefined> {
    if (this.state.isSending) return undefined
    this.patch({ isSending: true })
    const outcome = await this.feed().addComment(this.id, text)
    this.patch({ isSending: false })
    if (!outcome.isSent) return outcome
    const { comments, status, written } = this.state
    this.patch({ written: written + 1 })
    // A list that is still on its way may have been written before this comment.
    if (outcome.comment && status === 'ready') {
      this.patch({ comments: [outcome.comment, ...comments] })
    } else void this.load()
    return outcome
  }

  private patch(changes: Partial<CommentsState>): void {
    this.publish({ ...this.state, ...changes })
  }
}
