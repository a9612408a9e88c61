import type { CallRecords } from './CallRecords'

const REMEMBERED_MS = 120_000

/** Calls that are over: an invitation that comes late must not ring. */
export class EndedCalls {
  private readonly marks = new Map<string, number>()

  constructor(private readonly records: CallRecords) {}

  /** What this client has seen to end; the records may know more. */
  isKnown(callId: string): boolean {
    for (const [id, time] of this.marks) {
      if (time < Date.now() - REMEMBERED_MS) this.marks.delete(id)
    }
    return this.marks.has(callId)
  }

  async includes(callId: string): Promise<boolean> {
    if (this.isKnown(callId)) return true
    try {
      const isRecorded = await this.records.hasEnded(callId)
      if (isRecorded) this.marks.set(callId, Date.now())
      return isRecorded
    } catch (error) {
      console.debug(`[CallService] The record of call ${callId} cannot be read:`, error)
      return false
    }
  }

  /** Counts at once, whether it can be stored or not. */
  async add(callId: string): Promise<void> {
    this.marks.set(callId, Date.now())
    try {
      await this.records.recordEnd(callId)
    } catch (error) {
      console.debug(`[CallService] The end of call ${callId} cannot be stored:`, error)
    }
  }
}
