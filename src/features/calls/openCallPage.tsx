import type { Container } from '@/core/container/Container'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { LocationPage } from '@/shared/router/LocationPage'
import { locationFor, matchLocation, type RouteName } from '@/shared/router/routeTable'
import { rootNavigator } from '@/shared/router/StackNavigator'
import type { Transition } from '@/shared/router/transitions'

const CALL: RouteName = 'call'

export const isCallPageOpen = (): boolean => rootNavigator.routes.some(({ name }) => name === CALL)

/** Shows the call, unless its page is open already. However that is left, a card takes its place. */
export function openCallPage(container: Container, transition: Transition = 'rise'): void {
  const calls = container.notifier(callServiceProvider)
  calls.setMinimized(false)
  if (isCallPageOpen()) return
  const location = locationFor(CALL)
  const page = <LocationPage match={matchLocation(location)} />
  void rootNavigator.push(page, { name: CALL, location, transition }).then(() => {
    const { state } = calls.state
    const goesOn = state === 'outgoing' || state === 'connecting' || state === 'connected'
    if (goesOn && !isCallPageOpen()) calls.setMinimized(true)
  })
}
