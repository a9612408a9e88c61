import { openIncomingCallPage, showAnsweredCall } from '@/app/calls/callPages'
import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { notificationSoundServiceProvider } from '@/domain/alerts/NotificationSoundService'
import { isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'

const SHOWN_MS = 3_000

/** Gives the calls their pages. */
export function setupCallCallbacks(container: Container): void {
  const calls = container.notifier(callServiceProvider)
  const sounds = container.notifier(notificationSoundServiceProvider)
  sounds.isOnCall = () => isCallUnderWay(calls.state.state)
  calls.onIncomingCall = (call) => void openIncomingCallPage(container, call)
  calls.onCallAccepted = () => void showAnsweredCall(container)
  calls.onCallFailed = (message) => {
    console.debug('[App] onCallFailed:', message)
    AppSnackBar.show(message, 'error', SHOWN_MS)
  }
  calls.onCallEnded = (message) => AppSnackBar.show(message, 'plain', SHOWN_MS)
}
