import { CallService } from '@/domain/calls/CallService'
import { type CallServiceState, noCall } from '@/domain/calls/CallServiceState'

/**
 * A call that a test moves from state to state with `publish`; nothing rings, and nobody is asked.
 * Use it as `override(callServiceProvider, fakeCalls({ state: 'incoming', callInfo: aCall() }))`.
 */
export function fakeCalls(state: Partial<CallServiceState> = {}): CallService {
  const calls = new CallService()
  calls.publish({ ...noCall, ...state })
  return calls
}
