import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'

/** The meeting that the user takes part in. */
export class MeetingSessionService extends Notifier<{ readonly meetingId: string }> {
  constructor() {
    super({ meetingId: '' })
  }

  clear(): void {}

  /** Does nothing for another meeting. */
  updateTitle(_meetingId: string, _title: string): void {}
}

export const meetingSessionProvider = notifierProvider(() => new MeetingSessionService())
