import type { Container } from '@/core/container/Container'
import { refreshDiscoverEntries } from '@/features/discover/discoverEntriesProvider'
import { onFrame } from './onFrame'

export function setupDiscoverSync(container: Container): () => void {
  return onFrame(container, 'discover_items_updated', () => {
    console.debug('[Discover] Received discover_items_updated, refreshing')
    void refreshDiscoverEntries(container)
  })
}
