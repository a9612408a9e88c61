import { Guards } from '@/core/utils/Guard'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { isSessionRefused } from './isSessionRefused'

const PERIOD_MS = 15_000
const MOST_FAILURES = 5

/** Tells the server that this device is still in the call or meeting. */
export class RtcHeartbeat {
  private readonly beats = new Guards()
  private clock: ReturnType<typeof setInterval> | undefined
  private isAsking = false
  private failures = 0

  /** @param lost hears the last answer when the server refuses, or has failed five times in a row */
  constructor(
    private readonly ask: () => Promise<ApiResponse>,
    private readonly lost: (answer: ApiResponse) => void,
  ) {}

  /** Beats at once; one that runs already goes on. */
  start(): void {
    if (this.clock !== undefined) return
    this.clock = setInterval(() => this.beat(), PERIOD_MS)
    void this.beat()
  }

  stop(): void {
    clearInterval(this.clock)
    this.clock = undefined
    this.beats.cancelAll()
    this.isAsking = false
    this.failures = 0
  }

  private async beat() {
    if (this.isAsking) return
    this.isAsking = true
    const guard = this.beats.next()
    const answer = await this.ask()
    if (guard.stale) return
    this.isAsking = false
    this.failures = answer.code === 0 ? 0 : this.failures + 1
    if (!isSessionRefused(answer) && this.failures < MOST_FAILURES) return
    this.stop()
    this.lost(answer)
  }
}
