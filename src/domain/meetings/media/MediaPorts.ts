import type { ApiResponse } from '@/domain/api/ApiResponse'
import type { OpenRtcEngine } from '@/domain/rtc/RtcEngine'
import type { CaptureAnswer, CaptureDevice } from '@/platform/capturePermission'
import type { Lifecycle } from '@/platform/lifecycle'
import type { MeetingDetail } from '../MeetingDetail'
import type { MeetingJoinResult } from '../MeetingJoinResult'
import type { SwitchMemory } from './switchMemory'

/** What the device gives to a meeting. */
export interface MeetingDevice {
  readonly openEngine: OpenRtcEngine
  readonly lifecycle: Lifecycle
  readonly capture: {
    has(device: CaptureDevice): Promise<boolean>
    request(device: CaptureDevice): Promise<CaptureAnswer>
  }
  readonly switches: SwitchMemory
  /** Makes it fit for a talk; answers how to end that. */
  beginTalk(): () => void
  /** Answers how to forget the task. */
  onNextTouch(task: () => unknown): () => void
}

/** What sound and pictures need of one meeting. */
export interface MediaPorts extends MeetingDevice {
  /** Fresh credentials; the server has them for those whom it lists as present. */
  askForPass(): Promise<ApiResponse<MeetingJoinResult>>
  beat(): Promise<ApiResponse>
  /** For a device that could not get into the room. */
  leave(): Promise<ApiResponse>
  detail(): MeetingDetail | undefined
  /** Whoever hosts the meeting ends it by leaving. */
  isHost(): boolean
}
