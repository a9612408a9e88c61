import { preferences } from '@/platform/preferences'
import { type CallStore, CallTimes } from './CallTimes'

/** What has become of the latest calls, also while the client did not run. */
export class CallRecords {
  private readonly ended: CallTimes
  private readonly accepted: CallTimes

  constructor(store: CallStore = preferences) {
    this.ended = new CallTimes('call_terminal_tombstones_v1', store)
    this.accepted = new CallTimes('call_accepted_progress_v1', store)
  }

  hasEnded(callId: string): Promise<boolean> {
    return this.ended.has(callId)
  }

  async recordEnd(callId: string): Promise<void> {
    await this.ended.add(callId)
    await this.accepted.take(callId)
  }

  /** The other party has answered while nobody could react. */
  async recordAnswer(callId: string): Promise<void> {
    if (!(await this.hasEnded(callId))) await this.accepted.add(callId)
    // It may have ended meanwhile.
    if (await this.hasEnded(callId)) await this.accepted.take(callId)
  }

  /** True once, when the other party had answered and the call goes on. */
  async takeAnswer(callId: string): Promise<boolean> {
    const wasAnswered = await this.accepted.take(callId)
    return wasAnswered && !(await this.hasEnded(callId))
  }
}
