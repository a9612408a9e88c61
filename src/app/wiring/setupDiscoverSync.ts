import type { Container } from '@/core/container/Container'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { refreshDiscoverEntries } from '@/features/discover/discoverEntriesProvider'

export function setupDiscoverSync(container: Container): () => void {
  return container.notifier(webSocketServiceProvider).on('discover_items_updated', () => {
    console.debug('[Discover] Received discover_items_updated, refreshing')
    void refreshDiscoverEntries(container)
  })
}
