import { notifierProvider, provider } from '../../container/provider'
import { AuthService } from './AuthService'
import { apiClientProvider } from './apiClientProvider'

export const authServiceProvider = notifierProvider(
  (ref) => new AuthService(ref.watch(apiClientProvider)),
)

/**
 * The uuid of the signed-in user, empty without one. Whatever holds data of that user watches this
 * provider and is made anew when it changes.
 */
export const accountProvider = provider((ref) =>
  ref.watch(authServiceProvider, ({ status, user }) =>
    status === 'unauthenticated' ? '' : (user?.uuid ?? ''),
  ),
)
