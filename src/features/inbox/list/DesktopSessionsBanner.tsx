import { useWatch } from '@/core/container/react'
import { activeDesktopIds } from '@/domain/devices/activeDesktopIds'
import { desktopSessionsProvider } from '@/domain/devices/desktopSessionsProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import ChevronIcon from '~icons/ic/round-chevron-right'
import DevicesIcon from '~icons/ic/round-devices'
import styles from './DesktopSessionsBanner.module.css'

/** Tells that the user is signed in on computers too, as long as they are. */
export function DesktopSessionsBanner() {
  const router = useRouter()
  const count = useWatch(desktopSessionsProvider, ({ value = [] }) => activeDesktopIds(value).size)
  if (count === 0) return null
  return (
    <button
      type="button"
      className={styles.banner}
      onClick={() => void router.push(locationFor('devices'))}
    >
      <DevicesIcon className={styles.icon} />
      <span className={styles.text}>已登录 {count} 台电脑</span>
      <ChevronIcon className={styles.icon} />
    </button>
  )
}
