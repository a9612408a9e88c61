import { useSyncExternalStore } from 'react'
import { useRouter } from '../../../core/router/appRouterProvider'
import { NavigatorView } from '../../../core/router/NavigatorView'

/** Shows the current tab's stack. */
export function HomePage() {
  const router = useRouter()
  const { branch } = useSyncExternalStore(router.subscribe, router.tabState)
  const stack = router.branches[branch]
  return stack ? <NavigatorView navigator={stack} /> : null
}
