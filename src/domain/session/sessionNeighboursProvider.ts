import { provider } from '@/core/container/provider'
import type { SessionNeighbours } from './steps/SessionNeighbours'

/** @param account the uuid of the signed-in user */
export type ConnectNeighbours = (account: () => string | undefined) => SessionNeighbours

/** `createClientContainer` puts the real ones here: the session lies below what they speak of. */
export const sessionNeighboursProvider = provider((): ConnectNeighbours => () => nobody)

const nothing = async () => {}

const nobody: SessionNeighbours = {
  claimLocalData: nothing,
  clearLocalData: nothing,
  forgetUnsent: nothing,
  forgetPreferences: nothing,
  clearMediaCache: nothing,
  clearPushToken: nothing,
  prefetchAvatar: nothing,
  forgetAvatar: nothing,
  clearAvatars: nothing,
}
