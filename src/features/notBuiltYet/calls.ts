import { Notifier } from '../../core/container/Notifier'
import { notifierProvider } from '../../core/container/provider'
import type { JsonObject } from '../../core/utils/json'

// What the root view needs of calls and meetings. Nobody can call yet: nothing here does anything.

export type CallState = 'idle' | 'outgoing' | 'incoming' | 'connecting' | 'connected' | 'ended'

export interface CallInfo {
  readonly callId: string
}

export interface CallServiceState {
  readonly state: CallState
  readonly callInfo?: CallInfo
}

export class CallService extends Notifier<CallServiceState> {
  /** Shows the incoming call in the client; without it the system's call screen rings. */
  onIncomingCall: ((call: CallInfo) => void) | undefined
  /** A call was accepted outside the client. */
  onCallAccepted: (() => void) | undefined
  /** Gets the text to show. */
  onCallFailed: ((message: string) => void) | undefined

  constructor() {
    super({ state: 'idle' })
  }

  /** Takes over a call that the system's call screen holds; false when there is none. */
  async restoreIncomingCallFromSystem(): Promise<boolean> {
    return false
  }

  async handleRemoteCallSignal(_payload: JsonObject): Promise<void> {}

  /** False when the action was not processed. */
  async handlePendingNativeCallAction(_payload: JsonObject): Promise<boolean> {
    return false
  }
}

export const callServiceProvider = notifierProvider(() => new CallService())

export const callSignalTypes: readonly unknown[] = [
  'incoming_call',
  'call_accepted',
  'call_cancelled',
  'call_ended',
  'call_rejected',
  'call_answered_elsewhere',
]

/** The meeting that the user takes part in. */
export class MeetingSessionService extends Notifier<{ readonly meetingId: string }> {
  constructor() {
    super({ meetingId: '' })
  }

  clear(): void {}

  /** Does nothing for another meeting. */
  updateTitle(_meetingId: string, _title: string): void {}
}

export const meetingSessionProvider = notifierProvider(() => new MeetingSessionService())
