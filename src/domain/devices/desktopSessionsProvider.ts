import { asyncProvider } from '@/core/container/provider'
import { Fields, isObject, type JsonObject } from '@/core/utils/json'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { lifecycle } from '@/platform/lifecycle'

/** The devices on which the user is signed in, as the server lists them; kept current while followed. */
export const desktopSessionsProvider = asyncProvider(
  async (ref, signal): Promise<readonly JsonObject[]> => {
    if (!ref.watch(accountProvider)) return []
    const api = ref.watch(apiClientProvider)
    const socket = ref.notifier(webSocketServiceProvider)
    const loadAgain = () => ref.invalidate(desktopSessionsProvider)
    ref.onDispose(socket.on(['device_sessions_changed', 'connected'], loadAgain))
    ref.onDispose(lifecycle.listen((state) => state === 'resumed' && loadAgain()))

    const { code, message, data } = await api.get('/user/devices', { read: Fields.of, signal })
    if (code !== 0 || !data) throw new Error(message)
    return (data.list('devices') ?? []).filter(isObject)
  },
  { releaseAfter: 0 },
)
