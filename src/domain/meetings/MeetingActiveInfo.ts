import { Fields } from '@/core/utils/json'
import { isOn } from './isOn'

/** The meeting that a conversation holds at the moment, if any. */
export interface MeetingActiveInfo {
  readonly hasActive: boolean
  readonly meetingId: string
  readonly title: string
  readonly hostName: string
}

export const MeetingActiveInfo = {
  fromJson(value: unknown): MeetingActiveInfo {
    const json = Fields.of(value)
    return {
      hasActive: isOn(json, 'has_active'),
      meetingId: json.anyText('meeting_id', ''),
      title: json.anyText('title', ''),
      hostName: json.anyText('host_name', ''),
    }
  },
}
