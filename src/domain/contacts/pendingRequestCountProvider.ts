import { provider } from '@/core/container/provider'
import { isPendingForUser } from './FriendRequest'
import { friendRequestsProvider } from './friendRequestsProvider'

/** How many people wait for the user's answer to their request. */
export const pendingRequestCountProvider = provider(
  (ref) => ref.watch(friendRequestsProvider).value?.filter(isPendingForUser).length ?? 0,
  { releaseAfter: 0 },
)
