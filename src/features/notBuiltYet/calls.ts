import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { localized } from '@/core/i18n/localized'
import type { JsonObject } from '@/core/utils/json'

// What others need of calls and meetings. Nobody can call yet: nothing here does anything.

export type CallType = 'voice' | 'video'

/** The person to call, and what the page of the call shows of them. */
export interface CallTarget {
  readonly uuid: string
  readonly name: string
  readonly avatar: string | undefined
}

export type CallState = 'idle' | 'outgoing' | 'incoming' | 'connecting' | 'connected' | 'ended'

/** Nobody hears or records voice notes meanwhile. */
export const isCallUnderWay = (state: CallState): boolean => state !== 'idle' && state !== 'ended'

export interface CallInfo {
  readonly callId: string
}

export interface CallServiceState {
  readonly state: CallState
  readonly callInfo?: CallInfo
  /** Why the last call failed, for the user. */
  readonly errorMessage?: string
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

  /** Begins a call; false when it could not begin, or when another one is just beginning. */
  async startCall(_target: CallTarget, _type: CallType): Promise<boolean> {
    this.publish({ ...this.state, errorMessage: localized(noCallsYet) })
    return false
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

const noCallsYet = {
  zhCN: '通话功能还在制作中，暂时无法使用',
  zhTW: '通話功能還在製作中，暫時無法使用',
  en: 'Calls are not built yet. They cannot be used for now.',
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
