import { Notifier } from '../../../core/container/Notifier'
import { notifierFamily } from '../../../core/container/provider'
import { accountProvider } from '../../../core/services/api/authServiceProvider'
import type { MeetingActiveInfo } from '../../../core/services/meetings/MeetingActiveInfo'
import type { MeetingService } from '../../../core/services/meetings/MeetingService'
import { meetingServiceProvider } from '../../../core/services/meetings/meetingServiceProvider'
import { FreshRuns } from '../../../core/utils/FreshRuns'

/** The meeting that a group holds at the moment. */
export class ActiveMeetingNotifier extends Notifier<MeetingActiveInfo | undefined> {
  private readonly loads = new FreshRuns(() => this.loadOnce())

  constructor(
    private readonly meetings: Pick<MeetingService, 'getActiveMeeting'>,
    private readonly chatId: string,
  ) {
    super(undefined)
  }

  load(): Promise<void> {
    return this.loads.run()
  }

  private async loadOnce(): Promise<void> {
    const { code, data } = await this.meetings.getActiveMeeting(this.chatId)
    this.publish(code === 0 && data?.hasActive ? data : undefined)
  }
}

export const activeMeetingProvider = notifierFamily(
  (ref, chatId: string) => {
    ref.watch(accountProvider)
    return new ActiveMeetingNotifier(ref.read(meetingServiceProvider), chatId)
  },
  { releaseAfter: 0 },
)
