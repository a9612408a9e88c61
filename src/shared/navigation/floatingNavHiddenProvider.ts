import { stateProvider } from '@/core/container/provider'

/** Something lies where the home shell draws its tab bar. */
export const floatingNavHiddenProvider = stateProvider(() => false)
