import { notifierProvider, stateProvider } from '@/core/container/provider'
import { isWithin } from '@/core/utils/isWithin'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { DeviceService } from '@/domain/session/DeviceService'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { lifecycle } from '@/platform/lifecycle'
import { DesktopSessionsController } from './DesktopSessionsController'

const POLL_MS = 30_000
/** A computer that has not signed in by then does not do it any more. */
const ARRIVAL_MS = 16_000

/** When the user last let a computer in; milliseconds since 1970. */
export const desktopLoginRefreshProvider = stateProvider<number | undefined>((ref) => {
  ref.watch(accountProvider)
  return undefined
})

/** The devices on which the user is signed in; kept current while followed. */
export const desktopSessionsProvider = notifierProvider(
  (ref) => {
    const account = ref.watch(accountProvider)
    const api = ref.read(apiClientProvider)
    const sessions = new DesktopSessionsController({ api, ownId: DeviceService.getDeviceId })
    if (!account) return sessions

    const refresh = () => void sessions.refresh()
    const refreshInFront = () => lifecycle.state === 'resumed' && refresh()
    const socket = ref.notifier(webSocketServiceProvider)
    ref.onDispose(socket.on(['device_sessions_changed', 'connected'], refresh))
    ref.onDispose(lifecycle.listen(refreshInFront))
    const poll = setInterval(refreshInFront, POLL_MS)
    ref.onDispose(() => clearInterval(poll))

    ref.listen(desktopLoginRefreshProvider, (time) => time && sessions.approved())
    if (isWithin(ARRIVAL_MS, ref.read(desktopLoginRefreshProvider))) sessions.approved()
    else refresh()
    return sessions
  },
  { releaseAfter: 0 },
)
