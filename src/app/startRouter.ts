import type { Container } from '@/core/container/Container'
import { address } from '@/platform/address'
import { onBackButton } from '@/platform/backButton'
import { AddressMirror } from '@/shared/router/AddressMirror'
import { appRouterProvider } from '@/shared/router/appRouterProvider'
import { linkedLocation } from '@/shared/router/routeTable'

/** Opens the first location and ties the router to the address and to the back button. */
export function startRouter(container: Container): () => void {
  const router = container.notifier(appRouterProvider)
  const location = address.location()
  router.start(address.isLinked() ? linkedLocation(location) : location)
  const mirror = new AddressMirror(router, address)
  const stopButton = onBackButton(() => router.back())
  return () => {
    stopButton()
    mirror.dispose()
  }
}
