import { asyncFamily } from '../../core/container/provider'

/** Whether the user may see what this friend posts. */
export const canOpenFriendMoments = asyncFamily(async (_ref, _friendKey: string) => false)

/** The newest pictures that a friend has posted, and the way to all of them. */
export function FriendMomentsRow(_props: { userId: string; name: string }) {
  return null
}
