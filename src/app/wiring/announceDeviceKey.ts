import type { Container } from '@/core/container/Container'
import { e2eeServiceProvider } from '@/domain/e2ee/e2eeServiceProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'

/** Others can write to this device in secret from the first minute of a session on. */
export function announceDeviceKey(container: Container): () => void {
  const settingsService = container.read(systemSettingsServiceProvider)
  const announce = async () => {
    if (!container.read(accountProvider)) return
    try {
      const settings = await settingsService.getSettings()
      if (settings.messageCryptoMode === 'plain') {
        console.debug('[Auth] Skip eager E2EE registration in plain mode')
        return
      }
      await container.read(e2eeServiceProvider).announceDeviceKey()
    } catch (error) {
      console.debug('[Auth] E2EE device registration skipped:', error)
    }
  }
  const stops = [
    container.listen(accountProvider, () => void announce(), { immediately: true }),
    // The server may begin to encrypt at any time.
    settingsService.changes.add(() => void announce()),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
