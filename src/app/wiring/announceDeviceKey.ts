import type { Container } from '@/core/container/Container'
import { Retries } from '@/core/utils/Retries'
import { isRefused } from '@/domain/api/isRefused'
import { e2eeServiceProvider } from '@/domain/e2ee/e2eeServiceProvider'
import { KeyRequestError } from '@/domain/e2ee/KeyRequestError'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

/**
 * Others can write to this device in secret from the first minute of a session on. The server may begin to
 * encrypt at any time, also while nobody writes here: each new connection asks it.
 */
export function announceDeviceKey(container: Container): () => void {
  const settingsService = container.read(systemSettingsServiceProvider)
  const retries = new Retries()
  const announce = async ({ forceRefresh = false } = {}) => {
    if (!container.read(accountProvider)) return
    const asked = Date.now()
    try {
      const settings = await settingsService.getSettings({ forceRefresh })
      if (settings.messageCryptoMode !== 'plain') {
        await container.read(e2eeServiceProvider).announceDeviceKey()
      } else console.debug('[Auth] Skip eager E2EE registration in plain mode')
      if (!forceRefresh) return
      if (settingsService.answeredAt >= asked) return retries.end()
    } catch (error) {
      console.debug('[Auth] E2EE device registration skipped:', error)
      if (!(error instanceof KeyRequestError) || isRefused(error.reply)) return
    }
    retries.later(() => void announce({ forceRefresh: true }))
  }
  const socket = container.notifier(webSocketServiceProvider)
  const stops = [
    container.listen(accountProvider, () => void announce(), { immediately: true }),
    settingsService.changes.add(() => void announce()),
    socket.on('connected', () => void announce({ forceRefresh: true })),
    () => retries.end(),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
