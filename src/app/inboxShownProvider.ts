import { stateProvider } from '@/core/container/provider'

/** True from the moment in which the first conversations could be seen: what is less urgent waits for it. */
export const inboxShownProvider = stateProvider(() => false)
