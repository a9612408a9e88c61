import { asyncProvider } from '@/core/container/provider'
import { Fields, isObject } from '@/core/utils/json'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { listForAccount } from '@/domain/socket/queryForAccount'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { lifecycle } from '@/platform/lifecycle'

/** The devices on which the user is signed in, as the server lists them; kept current while followed. */
export const desktopSessionsProvider = asyncProvider(
  (ref) => {
    const socket = ref.notifier(webSocketServiceProvider)
    ref.onDispose(socket.on('device_sessions_changed', ref.invalidateSelf))
    ref.onDispose(lifecycle.listen((state) => state === 'resumed' && ref.invalidateSelf()))
    const read = (data: unknown) => (Fields.of(data).list('devices') ?? []).filter(isObject)
    return listForAccount(ref, () => ref.read(apiClientProvider).get('/user/devices', { read }))
  },
  { releaseAfter: 0 },
)
