import { Notifier } from '@/core/container/Notifier'
import { localized } from '@/core/i18n/localized'
import type { JsonObject } from '@/core/utils/json'
import type { CallInfo, CallTarget, CallType } from './CallInfo'
import { type CallServiceState, noCall } from './CallServiceState'

/** The one call between two people that this client handles. Its pages only watch. */
export class CallService extends Notifier<CallServiceState> {
  /** Shows the incoming call in the client; without it the system's call screen rings. */
  onIncomingCall: ((call: CallInfo) => void) | undefined
  /** A call was accepted outside the client. */
  onCallAccepted: (() => void) | undefined
  /** Gets the text to show. */
  onCallFailed: ((message: string) => void) | undefined

  constructor() {
    super(noCall)
  }

  /** Begins a call; false when it could not begin, or when another one is just beginning. */
  async startCall(_target: CallTarget, _type: CallType): Promise<boolean> {
    this.publish({ ...this.state, errorMessage: localized(noCallsYet) })
    return false
  }

  /** Takes back a call that nobody has answered yet. */
  async cancelCall(): Promise<void> {}

  async acceptCall(): Promise<boolean> {
    return false
  }

  async rejectCall(): Promise<void> {}

  async endCall(_reason = 'hangup'): Promise<void> {}

  toggleMute(): void {}
  toggleSpeaker(): void {}
  toggleVideo(): void {}
  switchCamera(): void {}

  setMinimized(isMinimized: boolean): void {
    this.publish({ ...this.state, isMinimized })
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
