import type { Container } from '@/core/container/Container'
import { e2eeServiceProvider } from '@/domain/e2ee/e2eeServiceProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'

/** Others can write to this device in secret from the first minute of a session on. */
export function announceDeviceKey(container: Container): () => void {
  const announce = async () => {
    try {
      const settings = await container.read(systemSettingsServiceProvider).getSettings()
      if (settings.messageCryptoMode === 'plain') {
        console.debug('[Auth] Skip eager E2EE registration in plain mode')
        return
      }
      await container.read(e2eeServiceProvider).announceDeviceKey()
    } catch (error) {
      console.debug('[Auth] E2EE device registration skipped:', error)
    }
  }
  return container.listen(accountProvider, (account) => account && void announce(), {
    immediately: true,
  })
}
