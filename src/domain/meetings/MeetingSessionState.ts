import type { MeetingDetail } from './MeetingDetail'

/** The meeting that the user is in, as far as the rest of the client needs to know it. */
export interface MeetingSessionState {
  /** Empty without a meeting. */
  readonly meetingId: string
  readonly chatId: string
  readonly title: string
  readonly meetingType: string
  /** Whoever was ever listed counts. */
  readonly participantCount: number
  readonly maxParticipants: number
  readonly isJoined: boolean
  readonly isHost: boolean
  readonly startTime: Date | undefined
  /** A card above all pages stands in for its own. */
  readonly isMinimized: boolean
}

export const noMeeting: MeetingSessionState = {
  meetingId: '',
  chatId: '',
  title: '',
  meetingType: 'video',
  participantCount: 0,
  maxParticipants: 0,
  isJoined: false,
  isHost: false,
  startTime: undefined,
  isMinimized: false,
}

export type OwnPart = Pick<MeetingSessionState, 'isJoined' | 'isHost'>

export function sessionOf(
  detail: MeetingDetail,
  own: OwnPart,
  before: MeetingSessionState,
): MeetingSessionState {
  const { meetingId, chatId = '', title, meetingType, maxParticipants, startTime } = detail
  const participantCount = detail.participants.length
  return {
    ...{ meetingId, chatId, title, meetingType, maxParticipants, startTime, participantCount },
    ...own,
    isMinimized: before.meetingId === meetingId && before.isMinimized,
  }
}
