import { Timer } from '@/core/utils/Timer'

const GRACE_MS = 30_000

/** The time that a lost line, or somebody who dropped out, has to come back. */
export class RtcGrace {
  private readonly timer = new Timer()

  /** One that runs already is not drawn out. */
  start(over: () => void): void {
    if (!this.timer.isRunning) this.timer.start(GRACE_MS, over)
  }

  stop(): void {
    this.timer.stop()
  }
}
