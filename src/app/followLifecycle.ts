import type { Container } from '../core/container/Container'
import { authServiceProvider } from '../core/services/api/authServiceProvider'
import { systemSettingsProvider } from '../core/services/api/systemSettingsProvider'
import { systemSettingsServiceProvider } from '../core/services/api/systemSettingsServiceProvider'
import { pushNotificationServiceProvider } from '../features/notBuiltYet/pushes'
import { lifecycle } from '../platform/lifecycle'
import { restoreSystemCall } from './calls/restoreSystemCall'

const SETTINGS_PAUSE_MS = 60_000

/** Catches up with the world whenever the client comes back to the foreground. */
export function followLifecycle(container: Container): () => void {
  let settingsAskedAt = Number.NEGATIVE_INFINITY
  return lifecycle.listen((state) => {
    if (state !== 'resumed') return
    if (Date.now() - settingsAskedAt > SETTINGS_PAUSE_MS) {
      settingsAskedAt = Date.now()
      void refreshSettings(container)
    }
    const auth = container.notifier(authServiceProvider)
    void auth.ensureSessionRecoveredOnResume()
    if (auth.state.status === 'authenticated') {
      void container.read(pushNotificationServiceProvider).ensureTokenSynced()
    }
    void restoreSystemCall(container)
  })
}

async function refreshSettings(container: Container): Promise<void> {
  await container.read(systemSettingsServiceProvider).getSettings({ forceRefresh: true })
  container.invalidate(systemSettingsProvider)
}
