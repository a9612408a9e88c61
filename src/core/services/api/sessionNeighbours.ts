import type { Ref } from '../../container/Ref'
import { AvatarCacheManager } from '../avatar/AvatarCacheManager'
import { e2eeServiceProvider } from '../e2ee/e2eeServiceProvider'
import { MediaDiskCache } from '../media/MediaDiskCache'
import { LocalStoreService } from '../storage/LocalStoreService'
import { OfflineMessageQueue } from '../storage/OfflineMessageQueue'
import type { SessionNeighbours } from './session/SessionNeighbours'
import { systemSettingsServiceProvider } from './systemSettingsServiceProvider'

/** Ties the session to the services that keep something for the signed-in account. */
export function sessionNeighbours(ref: Ref): SessionNeighbours {
  return {
    claimLocalData: (uuid) => LocalStoreService.instance.claimFor(uuid),
    clearLocalData: async () => {
      const store = LocalStoreService.instance
      if (store.isOpen) await store.database.clear()
    },
    clearOfflineQueue: () => OfflineMessageQueue.instance.clear(),
    clearMediaCache: () => MediaDiskCache.instance.clearAll(),
    messageCryptoMode: async () => {
      const settings = await ref.notifier(systemSettingsServiceProvider).getSettings()
      return settings.messageCryptoMode
    },
    registerDeviceKey: () => ref.notifier(e2eeServiceProvider).ensureDeviceKeyRegistered(),
    prefetchAvatar: (url) => AvatarCacheManager.prefetch(url),
    forgetAvatar: (url) => AvatarCacheManager.removeFile(url),

    // Nothing stands behind these yet.
    resetMoments: async () => {},
    clearPushToken: async () => {},
    registerPush: async () => {},
  }
}
