import { stateProvider } from '@/core/container/provider'

/** The user picks conversations in the inbox; the home shell hides its tab bar meanwhile. */
export const chatEditModeProvider = stateProvider(() => false)
