import { Notifier } from '@/core/container/Notifier'
import type { MeetingDetail } from './MeetingDetail'
import { type MeetingSessionState, noMeeting, type OwnPart, sessionOf } from './MeetingSessionState'

export class MeetingSessionService extends Notifier<MeetingSessionState> {
  constructor() {
    super(noMeeting)
  }

  /** The page of a meeting has loaded it. */
  syncFromDetail(detail: MeetingDetail, own: OwnPart): void {
    if (detail.status === 'active') this.publish(sessionOf(detail, own))
    else this.release(detail.meetingId)
  }

  /** Does nothing for another meeting. */
  updateTitle(meetingId: string, title: string): void {
    if (meetingId === this.state.meetingId) this.publish({ ...this.state, title: title.trim() })
  }

  /** Its page has closed, or it is over. Does nothing for another meeting. */
  release(meetingId: string): void {
    if (meetingId === this.state.meetingId) this.clear()
  }

  clear(): void {
    this.publish(noMeeting)
  }
}
