import { useEffect, useSyncExternalStore } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { moveToBackground } from '@/platform/backButton'
import { lifecycle } from '@/platform/lifecycle'
import { nativeChannel } from '@/platform/nativeChannel'
import { useRouter } from '@/shared/router/appRouterProvider'
import { useBackGuard } from '@/shared/router/page'
import styles from './AndroidHomeBackGuard.module.css'

const HINT_MS = 2_000

const system = nativeChannel('com.muv/settings', { moveTaskToBackground: moveToBackground })

/** Only a second press of the back button leaves the tabs, and then the client goes on behind. */
export function AndroidHomeBackGuard() {
  useLanguage()
  const router = useRouter()
  // In a browser the second press is the browser's own.
  const isHinting = useSyncExternalStore(router.subscribe, router.isLeaving)

  useBackGuard(() => {
    router.setLeaving(!isHinting)
    if (isHinting) void system.invoke('moveTaskToBackground')
    return true
  })

  useEffect(() => {
    if (!isHinting) return
    const reset = () => router.setLeaving(false)
    const timer = setTimeout(reset, HINT_MS)
    const pageOpened = () => router.stepsBack > 0 && reset()
    const stops = [lifecycle.listen(reset), router.subscribe(pageOpened)]
    return () => {
      clearTimeout(timer)
      for (const stop of stops) stop()
      reset()
    }
  }, [isHinting, router])

  return (
    <div className={styles.place} role="status">
      {isHinting && <span className={styles.hint}>{localized(hint)}</span>}
    </div>
  )
}

const hint = {
  zhCN: '再按一次返回桌面',
  zhTW: '再按一次返回桌面',
  en: 'Press back again to go to the home screen',
}
