import { type Provider, provider } from '@/core/container/provider'
import { ServerTime } from '@/domain/socket/ServerTime'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { lifecycle } from '@/platform/lifecycle'

/** The server's time: countdowns and GIFs that go by it show the same on every device. */
export interface CountdownClock {
  /** Milliseconds since 1970. */
  now(): number
}

/** Watch it, and read `now()` whenever the time is needed: another clock comes when it was set anew. */
export const countdownClockProvider: Provider<CountdownClock> = provider(
  (ref) => {
    const socket = ref.notifier(webSocketServiceProvider)
    const clock = ServerTime.of(socket)
    const probe = () => {
      if (!ref.mounted || socket.state !== 'connected' || clock.fresh(Date.now())) return
      socket.send({ type: 'ping' }, { queueIfDisconnected: false })
    }
    const probeSoon = () => queueMicrotask(probe)
    ref.onDispose(clock.listen(() => ref.invalidate(countdownClockProvider)))
    ref.onDispose(lifecycle.listen((state) => state === 'resumed' && probe()))
    ref.listen(webSocketServiceProvider, (state) => state === 'connected' && probeSoon())
    probeSoon()
    return { now: () => clock.now() }
  },
  { releaseAfter: 0 },
)
