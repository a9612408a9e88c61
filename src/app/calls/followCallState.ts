import type { Container } from '@/core/container/Container'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { isAtCall, showAnsweredCall } from './callPages'

/** A call that was answered elsewhere, on the system's call screen for example, gets its page. */
export function followCallState(container: Container): () => void {
  return container.listen(
    callServiceProvider,
    ({ state }) => state,
    (state, previous) => {
      const isAnswered = state === 'connecting' || state === 'connected'
      if (previous === 'incoming' && isAnswered && !isAtCall()) void showAnsweredCall(container)
    },
  )
}
