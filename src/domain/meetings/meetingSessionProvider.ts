import { notifierProvider } from '@/core/container/provider'
import { MeetingSessionService } from './MeetingSessionService'

export const meetingSessionProvider = notifierProvider(() => new MeetingSessionService())
