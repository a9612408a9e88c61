import { stateProvider } from '../container/provider'
import { authServiceProvider } from '../services/api/authServiceProvider'

/** The server wants a phone number from this account; holds until the account has another one. */
export const phoneDemandedProvider = stateProvider((ref) => {
  ref.watch(authServiceProvider, ({ user }) => `${user?.uuid} ${user?.phone}`)
  return false
})
