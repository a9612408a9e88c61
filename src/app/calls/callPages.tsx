import { atHome } from '@/app/atHome'
import type { Container } from '@/core/container/Container'
import type { CallInfo } from '@/domain/calls/CallInfo'
import { IncomingCallPage } from '@/features/calls/IncomingCallPage'
import { appRouterProvider } from '@/shared/router/appRouterProvider'
import { locationFor, type RouteName } from '@/shared/router/routeTable'
import { rootNavigator } from '@/shared/router/StackNavigator'

const CALL: RouteName = 'call'
const INCOMING = 'incoming-call'

/** Takes the place of everything above the tabs. */
export async function openCallPage(container: Container): Promise<void> {
  if (!(await atHome(container))) return
  rootNavigator.popToFirst()
  void container.notifier(appRouterProvider).push(locationFor(CALL))
}

export function openIncomingCallPage(call: CallInfo, { resetStack = false } = {}): void {
  if (rootNavigator.top?.name === INCOMING) return
  if (resetStack) rootNavigator.popToFirst()
  const options = { name: INCOMING, transition: 'fade', seeThrough: true } as const
  void rootNavigator.push(<IncomingCallPage call={call} />, options)
}

/** The page of an incoming call goes on to the call by itself. */
export function isAtCall(): boolean {
  const name = rootNavigator.top?.name
  return name === CALL || name === INCOMING
}
