import { FreshRuns } from '@/core/utils/FreshRuns'
import type { Guard, Guards } from '@/core/utils/Guard'
import { anyText, isObject, type JsonObject } from '@/core/utils/json'
import type { NativeChannel } from '@/platform/nativeChannel'

interface Parts {
  readonly channel: NativeChannel
  /** Void after a sign-out. */
  readonly work: Guards
  readonly handle: (event: string, payload: unknown) => Promise<void>
}

/** What the native side has kept while nobody listened. */
export class PendingEvents {
  private readonly runs = new FreshRuns(() => this.handleAll())

  constructor(private readonly parts: Parts) {}

  handleNow(): Promise<void> {
    return this.runs.run()
  }

  private async handleAll(): Promise<void> {
    const guard = this.parts.work.next()
    if (guard.stale) return
    const events = await this.parts.channel
      .invoke('drainPendingVendorEvents')
      .catch((error) => console.debug('[Push Vendor] drain pending events error:', error))
    for (const event of Array.isArray(events) ? events : []) {
      if (guard.stale) return
      if (isObject(event)) await this.handle(event, guard)
    }
  }

  /** An event that fails comes again with the next ones, and keeps none of the others waiting. */
  private async handle(event: JsonObject, guard: Guard): Promise<void> {
    const id = anyText(event.id)
    const method = anyText(event.method)
    if (!id || !method) return
    const { channel, handle } = this.parts
    try {
      await handle(method, event.arguments)
      if (guard.stale) return
      const answer = await channel.invoke('ackPendingVendorEvents', { ids: [id] })
      const isGone = isObject(answer) && answer.acknowledged === 1
      if (!isGone) console.debug(`[Push Vendor] ACK rejected for event ${id}`)
    } catch (error) {
      console.debug(`[Push Vendor] pending event ${id} failed:`, error)
    }
  }
}
