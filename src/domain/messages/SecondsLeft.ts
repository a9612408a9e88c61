import { Notifier } from '@/core/container/Notifier'
import { Timer } from '@/core/utils/Timer'
import { lifecycle as appLifecycle, type Lifecycle } from '@/platform/lifecycle'

const SECOND = 1_000
/** A clock that is years late is set soon; no timer runs for years. */
const LONGEST_PAUSE = 60 * SECOND

interface Countdown {
  readonly seconds: number
  /** Milliseconds since it began, by the clock that everybody shares. */
  readonly elapsed: () => number
}

/** The number that a countdown shows: it changes in the same moment on every device. */
export class SecondsLeft extends Notifier<number> {
  private readonly timer = new Timer()
  private readonly stopListening: () => void

  constructor(
    private readonly countdown: Countdown,
    private readonly lifecycle: Lifecycle = appLifecycle,
  ) {
    super(countdown.seconds)
    this.stopListening = lifecycle.listen(() => this.update())
    this.update()
  }

  /** The clock was set, or a second is over. */
  update(): void {
    this.timer.stop()
    const { seconds, elapsed } = this.countdown
    const rest = seconds * SECOND - elapsed()
    const left = Math.min(seconds, Math.max(0, Math.ceil(rest / SECOND)))
    this.publish(left)
    if (left === 0 || this.lifecycle.state !== 'resumed') return
    const untilNext = rest - (left - 1) * SECOND
    this.timer.start(Math.min(untilNext, LONGEST_PAUSE), () => this.update())
  }

  override dispose(): void {
    super.dispose()
    this.stopListening()
    this.timer.stop()
  }
}
