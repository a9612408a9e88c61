import { parseDateTime } from '@/core/utils/dates'
import { anyText, Fields, looseInteger } from '@/core/utils/json'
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
    return {
      meetingId: json.anyText('meeting_id', ''),
      channelName: json.anyText('channel_name', ''),
      meetingType: json.anyText('meeting_type', 'video'),
      userSig: json.anyText('user_sig') ?? json.anyText('token', ''),
      appId: json.anyText('sdk_app_id') ?? json.anyText('app_id', ''),
      rtcUserId: json.anyText('rtc_user_id', ''),
      privateMapKey: json.anyText('private_map_key', ''),
      expiresAt: parseRtcCredentialExpiry(json.source.expires_at),
      approvalRequired: isOn(json, 'approval_required'),
    }
  },
}

/** As seconds, these would lie thousands of years ahead. */
const MILLISECONDS_FROM = 1_000_000_000_000

/** Seconds or milliseconds since 1970, or a date as text. */
function parseRtcCredentialExpiry(value: unknown): Date | undefined {
  const number = looseInteger(value) ?? 0
  if (number > 0) return new Date(number > MILLISECONDS_FROM ? number : number * 1_000)
  return parseDateTime(anyText(value)?.trim() ?? '')
}
