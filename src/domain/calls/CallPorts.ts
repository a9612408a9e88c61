import type { ApiClient } from '@/domain/api/ApiClient'
import type { OpenRtcEngine } from '@/domain/rtc/RtcEngine'
import type { WebSocketService } from '@/domain/socket/WebSocketService'
import type { CallSpeaker } from '@/platform/callSpeaker'
import type { CaptureAnswer, CaptureDevice } from '@/platform/capturePermission'
import type { Lifecycle } from '@/platform/lifecycle'
import type { NativeCallScreen } from '@/platform/nativeCallScreen'
import type { CallRecords } from './records/CallRecords'

/** All that the calls need of the rest of the client and of the device. */
export interface CallPorts {
  readonly api: Pick<ApiClient, 'get' | 'post' | 'delete' | 'identityRevision'>
  readonly socket: Pick<WebSocketService, 'on' | 'state' | 'ensureConnected'>
  readonly openEngine: OpenRtcEngine
  readonly records: CallRecords
  readonly screen: NativeCallScreen
  readonly speaker: CallSpeaker
  readonly lifecycle: Lifecycle
  readonly capture: {
    has(device: CaptureDevice): Promise<boolean>
    request(device: CaptureDevice): Promise<CaptureAnswer>
    openSettings(): Promise<void>
    /** Whether the system opens them only for a client that the user sees. */
    needsForeground(): boolean
    /** Ends what native code has begun for an answer that came to nothing. */
    release(): Promise<void>
  }
  /** The tone that the caller hears. */
  readonly ringback: { start(): void; stop(): void }
  /** Answers how to let it go dark again. */
  keepScreenOn(): () => void
  /** Voice notes must not play into the call. */
  silenceVoices(): Promise<void>
  /** The ringing that native code does by itself for a push. */
  silencePush(callId: string): Promise<unknown>
  isEmulator(): Promise<boolean>
}
