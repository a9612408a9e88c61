import type { Container } from '@/core/container/Container'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

export function bindApiTokenRefreshToWebSocket(container: Container): void {
  container.read(apiClientProvider).onAccessTokenRefreshed = (token) => {
    console.debug('[App] HTTP token refreshed -> WebSocket reconnect')
    container.notifier(webSocketServiceProvider).applyRefreshedHttpToken(token)
  }
}
