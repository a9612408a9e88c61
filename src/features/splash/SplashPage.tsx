import { useEffect } from 'react'
import { useWatch } from '@/core/container/react'
import { delay } from '@/core/utils/delay'
import { Guard } from '@/core/utils/Guard'
import { defaultAppDisplayName } from '@/domain/serverSettings/SystemSettings'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { preloadLocation, usePages } from '@/shared/router/LocationPage'
import styles from './SplashPage.module.css'

/** After that the next page says itself that it is loading. */
const PATIENCE_MS = 5_000

/** Stands until the session is known and the next page can be drawn. */
export function SplashPage() {
  const router = useRouter()
  const name = useWatch(systemSettingsProvider, ({ value }) => value?.displayName)
  const settled = useWatch(
    authServiceProvider,
    ({ status }) => status === 'authenticated' || status === 'unauthenticated',
  )
  const pages = usePages()
  useEffect(() => {
    if (!settled) return
    const guard = new Guard()
    const code = preloadLocation(router.destination, pages)
    void Promise.race([code, delay(PATIENCE_MS, guard.signal)]).then(() => {
      if (!guard.stale) router.leaveSplash()
    })
    return () => guard.cancel()
  }, [settled, router, pages])
  return (
    <div className={styles.splash}>
      <img src="/icon.svg" alt={name ?? defaultAppDisplayName} width={88} height={88} />
    </div>
  )
}
