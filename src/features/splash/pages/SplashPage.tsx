import { useEffect } from 'react'
import { useWatch } from '../../../core/container/react'
import { useRouter } from '../../../core/router/appRouterProvider'
import { authServiceProvider } from '../../../core/services/api/authServiceProvider'
import { defaultAppDisplayName } from '../../../core/services/api/SystemSettings'
import { systemSettingsProvider } from '../../../core/services/api/systemSettingsProvider'
import styles from './SplashPage.module.css'

/** Stands until the session is known. */
export function SplashPage() {
  const router = useRouter()
  const name = useWatch(systemSettingsProvider, ({ value }) => value?.displayName)
  const settled = useWatch(
    authServiceProvider,
    ({ status }) => status === 'authenticated' || status === 'unauthenticated',
  )
  useEffect(() => {
    if (settled) router.leaveSplash()
  }, [settled, router])
  return (
    <div className={styles.splash}>
      <img src="/icon.svg" alt={name ?? defaultAppDisplayName} width={88} height={88} />
    </div>
  )
}
