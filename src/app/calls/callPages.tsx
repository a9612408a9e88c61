import { atHome } from '@/app/atHome'
import type { Container } from '@/core/container/Container'
import type { CallInfo } from '@/domain/calls/CallInfo'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { IncomingCallPage } from '@/features/calls/IncomingCallPage'
import { isCallPageOpen, openCallPage } from '@/features/calls/openCallPage'
import { type PageOptions, rootNavigator } from '@/shared/router/StackNavigator'

const incomingOptions: PageOptions = {
  name: 'incoming-call',
  transition: 'fade',
  seeThrough: true,
  staysBelow: true,
}
const isOnTop = () => rootNavigator.top?.name === incomingOptions.name
/** The latest one with a page. That of an earlier call may still be closing. */
let announcedId: string | undefined

/** The page of a call that was answered outside of the client takes the place of everything above the tabs. */
export async function showAnsweredCall(container: Container): Promise<void> {
  if (!(await atHome(container))) return
  if (!isCallPageOpen()) rootNavigator.popToFirst()
  openCallPage(container)
}

export async function openIncomingCallPage(
  container: Container,
  call: CallInfo,
  { resetStack = false } = {},
): Promise<void> {
  if (isOnTop() && announcedId === call.callId) return
  announcedId = call.callId
  if (resetStack) rootNavigator.popToFirst()
  const isSettled = await rootNavigator.push(<IncomingCallPage call={call} />, incomingOptions)
  // Something else has taken its place, for example the conversation of a tapped notification.
  if (isSettled || !(await atHome(container))) return
  const { state, callInfo } = container.read(callServiceProvider)
  if (state === 'incoming' && callInfo?.callId === call.callId) {
    await openIncomingCallPage(container, call)
  }
}

/** The page of an incoming call goes on to the call by itself. */
export const isAtCall = (): boolean => isCallPageOpen() || isOnTop()
