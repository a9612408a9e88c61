import { useEffect } from 'react'
import { useWatch } from '@/core/container/react'
import { defaultAppDisplayName } from '@/domain/serverSettings/SystemSettings'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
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
