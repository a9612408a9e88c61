import { stateProvider } from '@/core/container/provider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'

/** The server wants a phone number from this account; holds until the account has another one. */
export const phoneDemandedProvider = stateProvider((ref) => {
  ref.watch(authServiceProvider, ({ user }) => `${user?.uuid} ${user?.phone}`)
  return false
})
