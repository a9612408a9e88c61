import { Fields, isObject, type JsonObject } from '@/core/utils/json'

/** Gets the event's fields, whether the server put them beside `type` or into `data`. It may take its time. */
export type EventHandler = (event: Fields) => unknown

interface Entry {
  readonly types: readonly string[]
  readonly handle: EventHandler
}

/** Who wants to hear of which types of event. */
export class EventHandlers {
  private readonly entries = new Set<Entry>()

  /** Answers how to stop. */
  add(types: string | readonly string[], handle: EventHandler): () => void {
    const entry = { types: [types].flat(), handle }
    this.entries.add(entry)
    return () => this.entries.delete(entry)
  }

  /** Calls the handlers in the order in which they came; one that fails stops no other. */
  dispatch(type: string, frame: JsonObject): void {
    const wanted = [...this.entries].filter(({ types }) => types.includes(type))
    console.debug(`[WS] Dispatching ${type} to ${wanted.length} handlers`)
    if (wanted.length === 0) return
    const event = new Fields(payloadOf(frame))
    for (const { handle } of wanted) void run(type, handle, event)
  }

  clear(): void {
    this.entries.clear()
  }
}

async function run(type: string, handle: EventHandler, event: Fields): Promise<void> {
  try {
    await handle(event)
  } catch (error) {
    console.debug(`[WS] Handler error for ${type}:`, error)
  }
}

/** What stands in `data` counts first. */
function payloadOf(frame: JsonObject): JsonObject {
  return isObject(frame.data) ? { ...frame, ...frame.data } : frame
}
