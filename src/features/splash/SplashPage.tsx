import { useEffect } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { Guard } from '@/core/utils/Guard'
import { defaultAppDisplayName } from '@/domain/serverSettings/SystemSettings'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { preloadLocation, usePages } from '@/shared/router/LocationPage'
import { lazyView } from '@/shared/router/lazyView'
import logo from '/icon.svg?inline'
import { CustomSplashView } from './CustomSplashView'
import styles from './SplashPage.module.css'
import { startGateProvider } from './startGateProvider'

const RequiredUpdateView = lazyView(
  async () => (await import('./updates/RequiredUpdateView')).RequiredUpdateView,
)

/** Stands until the session is known, the start gate has opened and the next page can be drawn. */
export function SplashPage() {
  const router = useRouter()
  const startGate = useNotifier(startGateProvider)
  const { splash, required } = useWatch(startGateProvider)
  const name = useWatch(systemSettingsProvider, ({ value }) => value?.displayName)
  const settled = useWatch(
    authServiceProvider,
    ({ status }) => status === 'authenticated' || status === 'unauthenticated',
  )
  const pages = usePages()
  useEffect(() => {
    if (!settled) return
    const guard = new Guard()
    void startGate.pass(preloadLocation(router.destination, pages)).then(() => {
      if (!guard.stale) router.leaveSplash()
    })
    return () => guard.cancel()
  }, [settled, startGate, router, pages])
  useEffect(() => startGate.leave, [startGate])

  const displayName = name ?? defaultAppDisplayName
  if (required) return <RequiredUpdateView name={displayName} />
  if (splash) return <CustomSplashView picture={splash.picture} name={displayName} />
  return (
    <div className={styles.splash}>
      <img src={logo} alt={displayName} width={88} height={88} />
    </div>
  )
}
