import type { AudioRouteType } from '@/platform/callSpeaker'
import type { CallInfo } from './CallInfo'

export type CallState = 'idle' | 'outgoing' | 'incoming' | 'connecting' | 'connected' | 'ended'

/** Nobody hears or records voice notes meanwhile, and no other call begins. */
export const isCallUnderWay = (state: CallState): boolean => state !== 'idle' && state !== 'ended'

export type CallConnectionStatus = 'idle' | 'connecting' | 'connected' | 'reconnecting' | 'failed'

export type { AudioRouteType }

export interface CallServiceState {
  readonly state: CallState
  /** The current call, or the one that is just ending. */
  readonly callInfo?: CallInfo | undefined
  readonly isMuted: boolean
  readonly isSpeakerOn: boolean
  readonly isAudioRouteChanging: boolean
  readonly audioRouteError?: string | undefined
  readonly isVideoEnabled: boolean
  readonly isRemoteVideoEnabled: boolean
  /** The card of the call stands in for its page. */
  readonly isMinimized: boolean
  /** What the device says; unknown in a browser, which cannot tell. */
  readonly audioRoute?: AudioRouteType | undefined
  readonly connectionStatus: CallConnectionStatus
  /** Why the last call failed, for the user. */
  readonly errorMessage?: string | undefined
  /** The system's call screen rings for it, so the client keeps silent. */
  readonly isShownBySystem: boolean
  readonly ownVideo?: MediaStreamTrack | undefined
  readonly remoteVideo?: MediaStreamTrack | undefined
}

export const noCall: CallServiceState = {
  state: 'idle',
  isMuted: false,
  isSpeakerOn: false,
  isAudioRouteChanging: false,
  isVideoEnabled: true,
  isRemoteVideoEnabled: true,
  isMinimized: false,
  isShownBySystem: false,
  connectionStatus: 'idle',
}
