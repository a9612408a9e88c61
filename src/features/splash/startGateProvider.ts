import { notifierProvider } from '@/core/container/provider'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { customSplash } from '@/domain/updates/start/customSplash'
import { StartGate } from '@/domain/updates/start/StartGate'
import { lifecycle } from '@/platform/lifecycle'
import { platformName } from '@/platform/shell'

export const startGateProvider = notifierProvider((ref) => {
  const settings = ref.notifier(systemSettingsServiceProvider)
  const checkUpdates = async (limit: Promise<unknown>) => {
    const { updateCheckProvider } = await import('./updates/updateCheckProvider')
    return ref.notifier(updateCheckProvider).run(limit)
  }
  const gate = new StartGate({
    rememberedSplash: async () => customSplash(await settings.getCachedSettings()),
    // A browser has the newest version with each load, and an iPhone gets it from its store.
    checkUpdates: platformName() === 'android' ? checkUpdates : undefined,
    lifecycle,
  })
  ref.listen(systemSettingsProvider, ({ value }) => {
    if (value && !customSplash(value)) gate.skipSplash()
  })
  return gate
})
