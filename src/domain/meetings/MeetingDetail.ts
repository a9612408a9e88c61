import { Fields, readEach } from '@/core/utils/json'
import { MeetingParticipant } from './MeetingParticipant'

export interface MeetingDetail {
  readonly meetingId: string
  readonly chatId: string | undefined
  readonly title: string
  readonly meetingType: string
  /** "active" or "ended". */
  readonly status: string
  readonly channelName: string
  readonly maxParticipants: number
  readonly startTime: Date | undefined
  /** Seconds. */
  readonly duration: number
  readonly endReason: string
  readonly participants: readonly MeetingParticipant[]
}

export const MeetingDetail = {
  fromJson(value: unknown): MeetingDetail {
    const json = Fields.of(value)
    return {
      meetingId: json.anyText('meeting_id', ''),
      chatId: json.anyText('chat_id'),
      title: json.anyText('title', ''),
      meetingType: json.anyText('meeting_type', 'video'),
      status: json.anyText('status', 'active'),
      channelName: json.anyText('channel_name', ''),
      maxParticipants: json.looseInteger('max_participants', 16),
      startTime: json.looseDate('start_time'),
      duration: json.looseInteger('duration', 0),
      endReason: json.anyText('end_reason', ''),
      participants: readEach(json.list('participants') ?? [], MeetingParticipant.read),
    }
  },
}
