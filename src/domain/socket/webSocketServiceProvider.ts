import { apiOrigin } from '@/core/constants/hosts'
import { notifierProvider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { TokenStorage } from '@/domain/api/credentials/TokenStorage'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { connectivity } from '@/platform/connectivity'
import { isReachable } from '@/platform/isReachable'
import { lifecycle } from '@/platform/lifecycle'
import { openSocket } from '@/platform/socket'
import { WebSocketService } from './WebSocketService'

const REACH_LIMIT_MS = 4_000

export const webSocketServiceProvider = notifierProvider((ref) => {
  const service = new WebSocketService({
    openSocket,
    connectivity,
    lifecycle,
    isServerReachable: () => isReachable(apiOrigin, REACH_LIMIT_MS),
    checkToken: () => void ref.read(apiClientProvider).get('/user/me'),
    random: Math.random,
    storedToken: TokenStorage.getToken,
  })
  ref.listen(
    authServiceProvider,
    ({ status, token }) => (status === 'authenticated' ? token : undefined),
    (token, previous) => {
      if (token) void service.connect(token)
      else if (previous) void service.disconnect({ clearToken: true })
    },
    { immediately: true },
  )
  return service
})
