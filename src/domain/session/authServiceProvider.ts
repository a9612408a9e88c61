import { notifierProvider, provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { AuthService } from './AuthService'
import { sessionNeighboursProvider } from './sessionNeighboursProvider'

export const authServiceProvider = notifierProvider((ref) => {
  const account = () => service.state.user?.uuid
  const neighbours = ref.read(sessionNeighboursProvider)(account)
  const service: AuthService = new AuthService(ref.watch(apiClientProvider), neighbours)
  return service
})

/**
 * The uuid of the signed-in user, empty without one. Whatever holds data of that user watches this
 * provider and is made anew when it changes.
 */
export const accountProvider = provider((ref) =>
  ref.watch(authServiceProvider, ({ user }) => user?.uuid ?? ''),
)
