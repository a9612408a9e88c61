import { someOf, storedProvider } from '@/core/container/storedProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { inboxUtilityRows } from './InboxRow'

/** What the user keeps above the conversations, in the order of pinning. */
export const utilityPinsProvider = storedProvider((ref) =>
  someOf(`utilityPins.${ref.watch(accountProvider)}`, inboxUtilityRows),
)
