import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { lifecycle } from '@/platform/lifecycle'
import { startOfDay } from './days'
import { Timer } from './Timer'

/** The day that it is, for what says "today": it changes at midnight. */
class TodayNotifier extends Notifier<Date> {
  private readonly midnight = new Timer()
  private readonly unfollow = lifecycle.listen(() => this.update())

  constructor() {
    super(startOfDay(new Date()))
    this.update()
  }

  override dispose(): void {
    super.dispose()
    this.midnight.stop()
    this.unfollow()
  }

  /** Timers stand still while the device sleeps, so the clock is asked again on every return. */
  private update(): void {
    const now = new Date()
    const today = startOfDay(now)
    if (today.getTime() !== this.state.getTime()) this.publish(today)
    const tomorrow = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1)
    this.midnight.start(tomorrow.getTime() - now.getTime(), () => this.update())
  }
}

export const todayProvider = notifierProvider(() => new TodayNotifier(), { releaseAfter: 0 })
