import type { Container } from '@/core/container/Container'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { momentUnreadCountProvider } from './momentUnreadCountProvider'

/** The user has seen the feed: the server counts anew what is unseen. */
export async function markMomentsViewed(container: Container): Promise<void> {
  await container.read(apiClientProvider).post('/moment/mark-viewed')
  container.invalidate(momentUnreadCountProvider)
}
