import { stateProvider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'

export type ContactLoading = 'loading' | 'loaded' | 'failed'

/** How the last load of the contact list went: one that failed does not mean that there are none. */
export const contactLoadingProvider = stateProvider<ContactLoading>((ref) => {
  ref.watch(accountProvider)
  return 'loading'
})
