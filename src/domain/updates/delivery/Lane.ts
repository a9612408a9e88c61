import type { PieceReply, PieceRequest } from '@/platform/packageShell'

export type Connection = (request: PieceRequest) => Promise<PieceReply>

const MAX_FAILURES = 2
const WEIGHT_OF_NEWEST = 0.6

/** One way to the package, and how well it has served so far. */
export class Lane {
  /** Bytes a second, smoothed; 0 before the first piece has come. */
  rate = 0
  requests = 0
  /** Since the last success. */
  failures = 0
  restsSince = performance.now()

  constructor(
    readonly connection: Connection,
    readonly url: string,
  ) {}

  get isGivenUp(): boolean {
    return this.failures >= MAX_FAILURES
  }

  /** What one more request would get of the rate. */
  get share(): number {
    return this.rate / (this.requests + 1)
  }

  succeed(bytes: number, milliseconds: number): void {
    const newest = (bytes * 1000) / Math.min(Math.max(milliseconds, 1), 60_000)
    const isFirst = this.rate === 0
    this.rate = isFirst ? newest : this.rate + WEIGHT_OF_NEWEST * (newest - this.rate)
    this.failures = 0
  }
}
