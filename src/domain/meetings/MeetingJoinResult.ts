import { Fields } from '@/core/utils/json'
import { readRtcCredentials, readRtcExpiry } from '@/domain/rtc/rtcCredentials'
import { isOn } from './isOn'

/** What the device needs to enter the room of sound and picture. */
export interface MeetingJoinResult {
  readonly meetingId: string
  readonly channelName: string
  readonly meetingType: string
  /** The user's credential for the room. */
  readonly userSig: string
  readonly appId: string
  readonly rtcUserId: string
  readonly privateMapKey: string
  /** When the credential ends. */
  readonly expiresAt: Date | undefined
  /** This was only a request: the host has to let the user in. */
  readonly approvalRequired: boolean
}

export const MeetingJoinResult = {
  fromJson(value: unknown): MeetingJoinResult {
    const json = Fields.of(value)
    const { token, privateMapKey } = readRtcCredentials(json)
    return {
      meetingId: json.anyText('meeting_id', ''),
      channelName: json.anyText('channel_name', ''),
      meetingType: json.anyText('meeting_type', 'video'),
      userSig: token,
      appId: json.anyText('sdk_app_id') ?? json.anyText('app_id', ''),
      rtcUserId: json.anyText('rtc_user_id', ''),
      privateMapKey,
      expiresAt: readRtcExpiry(json),
      approvalRequired: isOn(json, 'approval_required'),
    }
  },
}
