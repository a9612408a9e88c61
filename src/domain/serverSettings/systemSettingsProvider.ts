import { type AsyncProvider, asyncProvider, provider } from '@/core/container/provider'
import { delay } from '@/core/utils/delay'
import type { SystemSettings } from './SystemSettings'
import type { SystemSettingsService } from './SystemSettingsService'
import { systemSettingsServiceProvider } from './systemSettingsServiceProvider'

/** Between two attempts to replace settings that have grown old. */
const PAUSE_MS = 60_000

/** What is known shows at once; what the server says later takes its place, whoever asked. */
export const systemSettingsProvider: AsyncProvider<SystemSettings> = asyncProvider(
  async (ref, signal) => {
    const service = ref.watch(systemSettingsServiceProvider)
    const known = await service.getCachedSettings()
    const settings = known ?? (await service.getSettings({ forceRefresh: true }))
    ref.onDispose(service.changes.add(() => ref.invalidate(systemSettingsProvider)))
    void renewOld(service, signal)
    return settings
  },
)

async function renewOld(service: SystemSettingsService, signal: AbortSignal): Promise<void> {
  while (!signal.aborted && !(await service.hasFreshCache())) {
    await service.getSettings({ forceRefresh: true })
    await delay(PAUSE_MS, signal)
  }
}

/** The ids of the official accounts; empty until the settings are known. */
export const officialUsersProvider = provider(
  (ref): ReadonlySet<string> => new Set(ref.watch(systemSettingsProvider).value?.officialUsers),
)

/** The ids of the official groups and channels. */
export const officialChatsProvider = provider((ref): ReadonlySet<string> => {
  const settings = ref.watch(systemSettingsProvider).value
  return new Set([...(settings?.officialGroups ?? []), ...(settings?.officialChannels ?? [])])
})
