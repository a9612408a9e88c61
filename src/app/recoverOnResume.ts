import type { Container } from '@/core/container/Container'
import { isWithin } from '@/core/utils/isWithin'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { lifecycle } from '@/platform/lifecycle'

const SETTINGS_PAUSE_MS = 60_000

/** Session and settings may have changed while the client was away, on the sign-in page too. */
export function recoverOnResume(container: Container): () => void {
  let settingsAskedAt: number | undefined
  return lifecycle.listen((state) => {
    if (state !== 'resumed') return
    if (!isWithin(SETTINGS_PAUSE_MS, settingsAskedAt)) {
      settingsAskedAt = Date.now()
      void container.read(systemSettingsServiceProvider).getSettings({ forceRefresh: true })
    }
    void container.notifier(authServiceProvider).ensureSessionRecoveredOnResume()
  })
}
