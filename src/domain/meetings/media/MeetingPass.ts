import type { RtcRoom } from '@/platform/rtc/RtcDriver'
import type { MeetingDetail } from '../MeetingDetail'
import type { MeetingJoinResult } from '../MeetingJoinResult'

/** What lets this device into the room of a meeting. */
export interface MeetingPass {
  readonly appId: string
  readonly room: RtcRoom
  readonly isVideo: boolean
  readonly expiresAt: Date | undefined
}

/** Nothing when the device could not get in with it. What the reply leaves out stands in the detail. */
export function meetingPass(
  result: MeetingJoinResult,
  detail: Pick<MeetingDetail, 'channelName' | 'meetingType'> | undefined,
): MeetingPass | undefined {
  const appId = result.appId.trim()
  const channel = result.channelName.trim() || (detail?.channelName.trim() ?? '')
  const userId = result.rtcUserId.trim()
  const { userSig: token, privateMapKey, expiresAt } = result
  if (!appId || !channel || !userId || !token) return undefined
  const type = result.meetingType.trim() || (detail?.meetingType.trim() ?? '')
  const isVideo = type.toLowerCase() !== 'voice'
  const room = { channel, userId, token, privateMapKey, subscribeVideo: isVideo }
  return { appId, room, isVideo, expiresAt }
}
