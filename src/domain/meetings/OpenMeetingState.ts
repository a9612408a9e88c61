import type { MeetingDetail } from './MeetingDetail'
import type { MeetingParticipant } from './MeetingParticipant'
import { type MeetingMediaState, noMedia } from './media/MeetingMediaState'

export type MeetingTask = 'joining' | 'leaving' | 'ending' | 'inviting' | 'renaming'

/** A meeting as its page shows it. */
export interface OpenMeetingState {
  readonly detail: MeetingDetail | undefined
  /** The user, once on the list. */
  readonly me: MeetingParticipant | undefined
  readonly media: MeetingMediaState
  readonly isLoading: boolean
  /** Why there is nothing to show. */
  readonly error: string | undefined
  /** What the user has asked for and the server has not answered yet. */
  readonly task: MeetingTask | undefined
  /** The user was sent out, and the page has nothing more to show. */
  readonly isOver: boolean
}

export const unopenedMeeting: OpenMeetingState = {
  detail: undefined,
  me: undefined,
  media: noMedia,
  isLoading: true,
  error: undefined,
  task: undefined,
  isOver: false,
}

export const isActive = ({ detail }: OpenMeetingState): boolean => detail?.status === 'active'

export const isHost = ({ me }: OpenMeetingState): boolean => me?.role === 'host'

export const isJoined = ({ me, media }: OpenMeetingState): boolean =>
  me?.status === 'joined' && !media.isOut

/** Whether something ends for the user with the page. */
export function isTakingPart(state: OpenMeetingState): boolean {
  return (
    state.task === 'joining' || state.media.line !== 'off' || (isActive(state) && isJoined(state))
  )
}
