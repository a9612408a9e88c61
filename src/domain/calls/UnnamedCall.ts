import type { JsonObject } from '@/core/utils/json'
import { Timer } from '@/core/utils/Timer'

/** Longer than any call rings. */
const RINGING_MS = 45_000

/**
 * A call that the server was asked for, as long as it has not told the id. What it says of unknown calls
 * meanwhile may be about this one: the answer can be slower than the other party, or get lost.
 */
export class UnnamedCall {
  private signals: Map<string, JsonObject> | undefined
  private end: ((callId: string) => void) | undefined
  private readonly patience = new Timer()

  begin(): void {
    this.forget()
    this.signals = new Map()
    this.patience.start(RINGING_MS, () => this.forget())
  }

  hear(callId: string, signal: JsonObject): void {
    this.signals?.set(callId, signal)
    this.endAnswered()
  }

  /** The id is there. Answers what was said of the call last. */
  name(callId: string): JsonObject | undefined {
    const signal = this.signals?.get(callId)
    this.forget()
    return signal
  }

  /**
   * The id will not come. The other phone may ring, and nobody can take that back; but when it is answered,
   * `end` gets the id, so that the other party does not wait for this one.
   */
  lose(end: (callId: string) => void): void {
    this.end = end
    this.patience.start(RINGING_MS, () => this.forget())
    this.endAnswered()
  }

  forget(): void {
    this.patience.stop()
    this.signals = undefined
    this.end = undefined
  }

  private endAnswered(): void {
    const [heard] = this.signals ?? []
    if (!this.end || !heard) return
    const [callId, { type }] = heard
    if (type === 'call_accepted') this.end(callId)
    this.forget()
  }
}
