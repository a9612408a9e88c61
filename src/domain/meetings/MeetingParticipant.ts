import type { Fields } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'

export interface MeetingParticipant {
  readonly userId: string
  readonly rtcUserId: string
  readonly userName: string
  readonly userAvatar: string | undefined
  /** "host" or "member". */
  readonly role: string
  /** "invited", "joined", "left" or "kicked". */
  readonly status: string
  /** Silenced by the host. */
  readonly mutedAudio: boolean
  readonly mutedVideo: boolean
  /** Raised by every change that the host makes to this person. */
  readonly moderationRevision: number
}

export const MeetingParticipant = {
  read: (json: Fields): MeetingParticipant => ({
    userId: json.anyText('user_id', ''),
    rtcUserId: json.anyText('rtc_user_id', ''),
    userName: json.anyText('user_name', ''),
    userAvatar: ApiConfig.getMediaUrl(json.anyText('user_avatar')) || undefined,
    role: json.anyText('role', 'member'),
    status: json.anyText('status', 'invited'),
    mutedAudio: json.isTrue('muted_audio'),
    mutedVideo: json.isTrue('muted_video'),
    moderationRevision: json.looseInteger('moderation_revision', 0),
  }),
}
