import { Timer } from '@/core/utils/Timer'
import { nextRetry, type Retry } from './reconnectPolicy'

/** Tries again after every failure, at growing distances. */
export class Reconnects {
  private count = 0
  private readonly timer = new Timer()

  constructor(
    private readonly retry: () => void,
    private readonly random: () => number,
  ) {}

  get isWaiting(): boolean {
    return this.timer.isRunning
  }

  schedule(): Retry {
    const next = nextRetry(this.count, this.random)
    this.count = next.isLookIn ? 0 : this.count + 1
    this.timer.start(next.pause, this.retry)
    console.debug(
      next.isLookIn
        ? '[WS] Max reconnect attempts reached, switching to monitor mode'
        : `[WS] Reconnecting in ${next.pause / 1_000}s (attempt ${this.count})`,
    )
    return next
  }

  /** The next failure counts as the first one. */
  reset(): void {
    this.count = 0
  }

  stop(): void {
    this.timer.stop()
  }
}
