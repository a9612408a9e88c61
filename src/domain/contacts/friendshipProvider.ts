import { notifierProvider } from '@/core/container/provider'
import type { Ref } from '@/core/container/Ref'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { contactListProvider } from './contactListProvider'
import type { FriendRequest } from './FriendRequest'
import { FriendshipNotifier } from './FriendshipNotifier'
import { friendRequestsProvider } from './friendRequestsProvider'

/** What the signed-in user is doing about friendships. */
export const friendshipProvider = notifierProvider((ref) => {
  ref.watch(accountProvider)
  return new FriendshipNotifier({
    api: ref.watch(apiClientProvider),
    refreshContacts: () => ref.notifier(contactListProvider).refresh(),
    isContact: (userId) =>
      ref.read(contactListProvider).some(({ stableKey }) => stableKey === userId),
    reloadRequests: () => reloadRequests(ref),
  })
})

/** Another event may begin yet another load meanwhile. */
async function reloadRequests(ref: Ref): Promise<readonly FriendRequest[]> {
  const unfollow = ref.listen(friendRequestsProvider, () => {})
  ref.invalidate(friendRequestsProvider)
  while (ref.mounted && ref.read(friendRequestsProvider).status === 'loading') {
    await ref.notifier(friendRequestsProvider).future.catch(() => {})
  }
  unfollow()
  return ref.read(friendRequestsProvider).value ?? []
}
