import type { Container } from '@/core/container/Container'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { appRouterProvider } from '@/shared/router/appRouterProvider'

/**
 * Waits until the tabs are there: a page that is opened over the splash page would go with it.
 * Answers false when nobody turns out to be signed in.
 */
export function atHome(container: Container): Promise<boolean> {
  const router = container.notifier(appRouterProvider)
  return new Promise((resolve) => {
    const settle = (isThere: boolean) => {
      for (const stop of stops) stop()
      resolve(isThere)
    }
    const check = () => {
      const { status } = container.read(authServiceProvider)
      if (status === 'unauthenticated') settle(false)
      else if (status === 'authenticated' && router.hasTabs) settle(true)
    }
    const stops = [router.subscribe(check), container.listen(authServiceProvider, check)]
    check()
  })
}
