import type { Container } from '@/core/container/Container'
import { pushNotificationServiceProvider } from '@/domain/alerts/pushes/pushNotificationServiceProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { lifecycle } from '@/platform/lifecycle'
import { restoreSystemCall } from './calls/restoreSystemCall'

/** Whoever was called or notified meanwhile goes on from there. */
export function syncOnResume(container: Container): () => void {
  return lifecycle.listen((state) => {
    if (state !== 'resumed') return
    if (container.read(authServiceProvider).status === 'authenticated') {
      void container.read(pushNotificationServiceProvider).ensureTokenSynced()
    }
    void restoreSystemCall(container)
  })
}
