import type { CallPorts } from '@/domain/calls/CallPorts'
import { CallService } from '@/domain/calls/CallService'
import { type CallServiceState, noCall } from '@/domain/calls/CallServiceState'
import { CallRecords } from '@/domain/calls/records/CallRecords'
import { RtcFailure } from '@/platform/rtc/RtcDriver'

/** A device without a server that lets everybody call. */
export function quietPorts(ports: Partial<CallPorts> = {}): CallPorts {
  const offline = async () => ({ code: -1, message: '' })
  const nothing = async () => {}
  const ignored = () => () => {}
  const stored = new Map<string, string>()
  return {
    api: { get: offline, post: offline, delete: offline, identityRevision: 0 },
    socket: { state: 'connected', on: ignored, ensureConnected: async () => true },
    openEngine: async () => {
      throw new RtcFailure('engine', 'none')
    },
    records: new CallRecords({
      text: async (key) => stored.get(key),
      changeText: async (key, change) => void stored.set(key, change(stored.get(key))),
    }),
    screen: {
      showIncomingCall: async () => false,
      endCall: nothing,
      silence: nothing,
      markConnected: nothing,
      activeCalls: async () => [],
      listen: ignored,
    },
    speaker: {
      canChoose: () => false,
      setLoud: nothing,
      route: async () => undefined,
      listen: ignored,
      release: nothing,
    },
    lifecycle: { state: 'resumed', listen: ignored },
    capture: {
      has: async () => true,
      request: async () => 'granted',
      openSettings: nothing,
      needsForeground: () => false,
      release: nothing,
    },
    ringback: { start: () => {}, stop: () => {} },
    keepScreenOn: ignored,
    silenceVoices: nothing,
    silencePush: nothing,
    isEmulator: async () => false,
    ...ports,
  }
}

/**
 * A call that a test moves from state to state with `publish`; nothing rings, and nobody is asked.
 * Use it as `override(callServiceProvider, fakeCalls({ state: 'incoming', callInfo: aCall() }))`.
 */
export function fakeCalls(state: Partial<CallServiceState> = {}): CallService {
  const calls = new CallService(quietPorts())
  calls.publish({ ...noCall, ...state })
  return calls
}
