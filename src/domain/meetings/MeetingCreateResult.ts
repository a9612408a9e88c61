import { Fields } from '@/core/utils/json'

/** A new meeting; its page asks for the credentials by itself. */
export interface MeetingCreateResult {
  readonly meetingId: string
  readonly channelName: string
  readonly meetingType: string
  readonly title: string
}

export const MeetingCreateResult = {
  fromJson(value: unknown): MeetingCreateResult {
    const json = Fields.of(value)
    return {
      meetingId: json.anyText('meeting_id', ''),
      channelName: json.anyText('channel_name', ''),
      meetingType: json.anyText('meeting_type', ''),
      title: json.anyText('title', ''),
    }
  },
}
