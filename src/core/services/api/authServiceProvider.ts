import { notifierProvider, provider } from '../../container/provider'
import { MediaDiskCache } from '../media/MediaDiskCache'
import { AuthService } from './AuthService'
import { apiClientProvider } from './apiClientProvider'
import { sessionNeighbours } from './sessionNeighbours'

export const authServiceProvider = notifierProvider((ref) => {
  const service = new AuthService(ref.watch(apiClientProvider), sessionNeighbours(ref))
  MediaDiskCache.instance.configureAccountProvider(() => service.state.user?.uuid)
  return service
})

/**
 * The uuid of the signed-in user, empty without one. Whatever holds data of that user watches this
 * provider and is made anew when it changes.
 */
export const accountProvider = provider((ref) =>
  ref.watch(authServiceProvider, ({ user }) => user?.uuid ?? ''),
)
