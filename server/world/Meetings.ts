import { randomUUID } from 'node:crypto'

export interface Participant {
  userId: string
  role: 'host' | 'member'
  status: 'invited' | 'waiting' | 'joined' | 'left' | 'kicked'
  mutedAudio: boolean
  mutedVideo: boolean
  /** Counts the host's orders, so that a late one can be told from a new one. */
  moderationRevision: number
  joinedAt?: Date
  leftAt?: Date
  /** Runs out when the device is not heard of any more. */
  patience?: NodeJS.Timeout
}

export interface Meeting {
  id: string
  chatId: string
  type: 'voice' | 'video'
  title: string
  maxParticipants: number
  startedAt: Date
  endedAt?: Date
  endReason: string
  participants: Map<string, Participant>
}

export class Meetings {
  private readonly byId = new Map<string, Meeting>()

  start(given: Pick<Meeting, 'chatId' | 'type' | 'title' | 'maxParticipants'>): Meeting {
    const meeting: Meeting = {
      ...given,
      id: randomUUID(),
      startedAt: new Date(),
      endReason: '',
      participants: new Map(),
    }
    this.byId.set(meeting.id, meeting)
    return meeting
  }

  get(id: string): Meeting | undefined {
    return this.byId.get(id)
  }

  activeIn(chatId: string): Meeting | undefined {
    return [...this.byId.values()].find(
      (meeting) => meeting.chatId === chatId && meeting.endedAt === undefined,
    )
  }
}

/** The room for sound and pictures. */
export const meetingChannel = (meeting: Meeting) => `meeting-${meeting.id}`

/** Puts somebody on the meeting's list, or gives back who is there already. */
export function participantOf(meeting: Meeting, userId: string): Participant {
  const known = meeting.participants.get(userId)
  if (known) return known
  const participant: Participant = {
    userId,
    role: 'member',
    status: 'invited',
    mutedAudio: false,
    mutedVideo: false,
    moderationRevision: 0,
  }
  meeting.participants.set(userId, participant)
  return participant
}

export const hostOf = (meeting: Meeting) =>
  [...meeting.participants.values()].find((participant) => participant.role === 'host')
