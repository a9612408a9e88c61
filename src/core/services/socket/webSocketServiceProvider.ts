import { notifierProvider } from '../../container/provider'
import { authServiceProvider } from '../api/authServiceProvider'
import { WebSocketService } from './WebSocketService'

export const webSocketServiceProvider = notifierProvider((ref) => {
  const service = new WebSocketService()
  ref.listen(
    authServiceProvider,
    ({ status, token }) => (status === 'authenticated' ? token : undefined),
    (token) => (token ? service.connect(token) : service.disconnect()),
    { immediately: true },
  )
  return service
})
