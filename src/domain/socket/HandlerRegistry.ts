import type { JsonObject } from '@/core/utils/json'

/** Gets the whole frame; read its fields through `framePayload`. */
export type FrameHandler = (frame: JsonObject) => void

/** Who wants to hear of which type of frame. */
export class HandlerRegistry {
  private counter = 0
  private readonly entries = new Map<string, { type: string; handler: FrameHandler }>()

  /** Answers the handle for `unregister`. */
  register(type: string, handler: FrameHandler): string {
    const handle = `${type}_${++this.counter}`
    this.entries.set(handle, { type, handler })
    return handle
  }

  unregister(handle: string): void {
    this.entries.delete(handle)
  }

  /** Takes out one registration of this handler, for those who kept no handle. */
  remove(type: string, handler: FrameHandler): void {
    const entries = [...this.entries]
    const found = entries.find(([, entry]) => entry.type === type && entry.handler === handler)
    if (found) this.unregister(found[0])
  }

  /** Calls the handlers in the order of their registration; one that fails stops no other. */
  dispatch(type: string, frame: JsonObject): void {
    const wanted = [...this.entries.values()].filter((entry) => entry.type === type)
    console.debug(`[WS] Dispatching ${type} to ${wanted.length} handlers`)
    for (const { handler } of wanted) {
      try {
        handler(frame)
      } catch (error) {
        console.debug(`[WS] Handler error for ${type}:`, error)
      }
    }
  }

  clear(): void {
    this.entries.clear()
  }
}
