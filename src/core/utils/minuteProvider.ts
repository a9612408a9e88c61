import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { lifecycle } from '@/platform/lifecycle'
import { Timer } from './Timer'

export const MINUTE_MS = 60_000

/** The minute that it is, counted since 1970, for what speaks of now. */
class MinuteNotifier extends Notifier<number> {
  private readonly next = new Timer()
  private readonly unfollow = lifecycle.listen(() => this.update())

  constructor() {
    super(currentMinute())
    this.update()
  }

  override dispose(): void {
    super.dispose()
    this.next.stop()
    this.unfollow()
  }

  /** Timers stand still while the device sleeps, so the clock is asked again on every return. */
  private update(): void {
    this.publish(currentMinute())
    this.next.start(MINUTE_MS - (Date.now() % MINUTE_MS), () => this.update())
  }
}

const currentMinute = () => Math.floor(Date.now() / MINUTE_MS)

export const minuteProvider = notifierProvider(() => new MinuteNotifier(), { releaseAfter: 0 })
