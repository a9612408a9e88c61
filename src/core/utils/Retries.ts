import { Timer } from './Timer'

const FIRST_PAUSE_MS = 2_000
const LAST_PAUSE_MS = 60_000

/** Tries something again until it works, after longer and longer pauses. */
export class Retries {
  private readonly timer = new Timer()
  private count = 0

  /** In a row. */
  get failures(): number {
    return this.count
  }

  /** It has failed once more. */
  later(again: () => void): void {
    const pause = Math.min(FIRST_PAUSE_MS * 2 ** this.count++, LAST_PAUSE_MS)
    this.timer.start(pause, again)
  }

  /** It has worked, or nobody wants it any more. */
  end(): void {
    this.count = 0
    this.timer.stop()
  }
}
