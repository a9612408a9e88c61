import { parseDateTime } from '@/core/utils/dates'
import { Fields } from '@/core/utils/json'

/** Whether a member may speak in a conversation. */
export class MuteStatus {
  readonly isMuted: boolean
  /** Absent while muted: without end. */
  readonly muteEndTime: Date | undefined

  constructor(json: Fields) {
    this.isMuted = json.boolean('is_muted', false)
    this.muteEndTime = parseDateTime(json.anyText('mute_end_time', ''))
  }

  static fromJson(value: unknown): MuteStatus {
    return new MuteStatus(Fields.of(value))
  }
}
