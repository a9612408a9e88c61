import type { JsonObject } from '@/core/utils/json'

/**
 * What the server says of unknown calls while it is asked for a new one: the other party can be faster than
 * the answer that names the call.
 */
export class EarlySignals {
  private signals: Map<string, JsonObject> | undefined

  begin(): void {
    this.signals = new Map()
  }

  hear(callId: string, signal: JsonObject): void {
    this.signals?.set(callId, signal)
  }

  /** What was said last of the call that now has a name. */
  take(callId: string): JsonObject | undefined {
    const signal = this.signals?.get(callId)
    this.signals = undefined
    return signal
  }
}
