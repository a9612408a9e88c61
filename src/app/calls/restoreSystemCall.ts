import { atHome } from '@/app/atHome'
import type { Container } from '@/core/container/Container'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { openIncomingCallPage, showAnsweredCall } from './callPages'

/** Goes on with a call that began on the system's call screen. */
export async function restoreSystemCall(container: Container): Promise<void> {
  if (!(await atHome(container))) return
  const calls = container.notifier(callServiceProvider)
  if (!(await calls.restoreIncomingCallFromSystem())) return
  const { state, callInfo, isMinimized } = calls.state
  // Whoever has left the page of the call finds it in its card.
  if (isMinimized) return
  if (state === 'connecting' || state === 'connected') await showAnsweredCall(container)
  else if (state === 'incoming' && callInfo) {
    void openIncomingCallPage(container, callInfo, { resetStack: true })
  }
}
