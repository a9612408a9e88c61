import { stateProvider } from '@/core/container/provider'

/** What the tab's title tells. `setupUnreadBadgeSync` fills it: the first page does without the inbox's code. */
export const unreadCountProvider = stateProvider(() => 0)
