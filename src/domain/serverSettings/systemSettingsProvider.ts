import { type AsyncProvider, asyncProvider, provider } from '@/core/container/provider'
import type { Ref } from '@/core/container/Ref'
import { delay } from '@/core/utils/delay'
import type { SystemSettings } from './SystemSettings'
import { systemSettingsServiceProvider } from './systemSettingsServiceProvider'

/** Between two attempts to replace settings that have grown old. */
const PAUSE_MS = 60_000

/** What is known shows at once; when that is old, the server's answer takes its place later. */
export const systemSettingsProvider: AsyncProvider<SystemSettings> = asyncProvider(
  async (ref, signal) => {
    const service = ref.watch(systemSettingsServiceProvider)
    const known = await service.getCachedSettings()
    const settings = known ?? (await service.getSettings({ forceRefresh: true }))
    if (!(await service.hasFreshCache())) void renew(ref, settings, signal)
    return settings
  },
)

async function renew(ref: Ref, old: SystemSettings, signal: AbortSignal): Promise<void> {
  const service = ref.read(systemSettingsServiceProvider)
  while (!signal.aborted) {
    const settings = await service.getSettings({ forceRefresh: true })
    if (signal.aborted) return
    // Without an answer the service gives back what it had.
    if (settings !== old) return ref.invalidate(systemSettingsProvider)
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
