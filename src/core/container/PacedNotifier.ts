import { Timer } from '../utils/Timer'
import { Notifier } from './Notifier'

/** Nobody can look at more than five changes a second, and a phone draws a busy conversation in 50 ms. */
const PAUSE_MS = 200

/**
 * A holder that hears of changes from outside, at times of many at once. Its state is always the
 * newest; whoever watches is told of those changes together.
 */
export abstract class PacedNotifier<State> extends Notifier<State> {
  private readonly telling = new Timer()
  private toldAt = Number.NEGATIVE_INFINITY
  private isPaced = false

  /** Runs work of which the watchers may hear a moment later; one such work after another. */
  async paced(work: () => Promise<void> | void): Promise<void> {
    this.isPaced = true
    try {
      await work()
    } finally {
      this.isPaced = false
    }
  }

  protected override tell(): void {
    const pause = this.toldAt + PAUSE_MS - performance.now()
    if (!this.isPaced || pause <= 0) this.tellNow()
    else if (!this.telling.isRunning) this.telling.start(pause, () => this.tellNow())
  }

  private tellNow(): void {
    this.telling.stop()
    this.toldAt = performance.now()
    super.tell()
  }

  override dispose(): void {
    this.telling.stop()
    super.dispose()
  }
}
