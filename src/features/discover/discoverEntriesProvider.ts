import type { Container } from '@/core/container/Container'
import { asyncProvider } from '@/core/container/provider'
import { readEach } from '@/core/utils/json'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { DiscoverEntry } from './DiscoverEntry'

/** What the service publishes on the discover tab, in its order. */
export const discoverEntriesProvider = asyncProvider(async (ref, signal) => {
  const { code, data } = await ref.watch(apiClientProvider).get('/app/discovery', { signal })
  if (code !== 0 || !Array.isArray(data)) throw new Error('discovery request failed')
  return readEach(data, DiscoverEntry.fromJson).filter(({ url }) => url !== '')
})

/** Loads the list anew; a failure shows on the page. */
export async function refreshDiscoverEntries(container: Container): Promise<void> {
  container.invalidate(discoverEntriesProvider)
  await container.notifier(discoverEntriesProvider).future.catch(() => {})
}
