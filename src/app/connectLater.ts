import type { SessionNeighbours } from '@/domain/session/steps/SessionNeighbours'

/** The neighbours' code comes when a session begins or ends: nobody needs it on the sign-in page. */
export function connectLater(account: () => string | undefined): SessionNeighbours {
  const neighbours = async () => (await import('./connectNeighbours')).connectNeighbours(account)
  return {
    claimLocalData: async (uuid) => (await neighbours()).claimLocalData(uuid),
    clearLocalData: async () => (await neighbours()).clearLocalData(),
    forgetUnsent: async (uuid) => (await neighbours()).forgetUnsent(uuid),
    forgetPreferences: async (uuid) => (await neighbours()).forgetPreferences(uuid),
    clearMediaCache: async () => (await neighbours()).clearMediaCache(),
    clearPushToken: async () => (await neighbours()).clearPushToken(),
    prefetchAvatar: async (url) => (await neighbours()).prefetchAvatar(url),
    forgetAvatar: async (url) => (await neighbours()).forgetAvatar(url),
    clearAvatars: async () => (await neighbours()).clearAvatars(),
  }
}
