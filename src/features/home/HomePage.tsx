import { useSyncExternalStore } from 'react'
import { useRouter } from '@/shared/router/appRouterProvider'
import { NavigatorView } from '@/shared/router/NavigatorView'
import { AndroidHomeBackGuard } from './AndroidHomeBackGuard'
import styles from './HomePage.module.css'
import { TabBar } from './TabBar'

/** The tabs, side by side: the one in front is shown, the others wait as they were left. */
export function HomePage() {
  const router = useRouter()
  const current = useSyncExternalStore(router.subscribe, () => router.tabState().branch)
  return (
    <>
      {router.branches.map(
        (stack, tab) =>
          stack.depth > 0 && (
            <div
              key={tab}
              className={tab === current ? styles.tab : `${styles.tab} ${styles.waiting}`}
              inert={tab !== current}
            >
              <NavigatorView navigator={stack} />
            </div>
          ),
      )}
      <TabBar current={current} />
      <AndroidHomeBackGuard />
    </>
  )
}
