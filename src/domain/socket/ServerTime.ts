import { Listeners } from '@/core/utils/Listeners'

/** Less would be seconds. */
const EARLIEST = 1_000_000_000_000
const LATEST = Date.UTC(2100, 0, 1)
/** After a longer round trip nobody can say when the server read its clock. */
const LONGEST_ROUND_TRIP_MS = 4_000
const FRESH_FOR_MS = 10_000

const clocks = new WeakMap<object, ServerTime>()

/**
 * The server's clock, learned from pings and pongs, for whatever must agree with others on "now"
 * although the device's clock is wrong. All times are milliseconds since 1970.
 */
export class ServerTime {
  private waiting: { seq: number; sentAt: number } | undefined
  private offset = 0
  private syncedAt: number | undefined
  private readonly listeners = new Listeners<void>()

  /** The clock of this connection. */
  static of(service: object): ServerTime {
    const clock = clocks.get(service) ?? new ServerTime()
    clocks.set(service, clock)
    return clock
  }

  now(): number {
    return this.corrected(Date.now())
  }

  corrected(local: number): number {
    return local + this.offset
  }

  /** Whether the clock was set a moment before that local time. */
  fresh(local: number): boolean {
    if (this.syncedAt === undefined) return false
    const age = local - this.syncedAt
    return age >= 0 && age < FRESH_FOR_MS
  }

  /** Tells whenever the clock has been set; answers how to stop listening. */
  listen(listener: () => void): () => void {
    return this.listeners.add(listener)
  }

  /** A ping has just gone out. Only the newest one counts. */
  ping(seq: number, sentAt: number): void {
    this.waiting = { seq, sentAt }
  }

  /** Takes the fields of a pong as the server wrote them. */
  pong(seq: unknown, time: unknown, receivedAt: number): void {
    const { waiting } = this
    if (!waiting || seq !== waiting.seq || !isPlausible(time)) return
    this.waiting = undefined
    const roundTrip = receivedAt - waiting.sentAt
    if (roundTrip < 0 || roundTrip > LONGEST_ROUND_TRIP_MS) return
    this.offset = time - (waiting.sentAt + Math.floor(roundTrip / 2))
    this.syncedAt = receivedAt
    this.listeners.tell()
  }
}

function isPlausible(time: unknown): time is number {
  return Number.isInteger(time) && (time as number) >= EARLIEST && (time as number) <= LATEST
}
