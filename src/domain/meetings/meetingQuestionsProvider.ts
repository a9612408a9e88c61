import { provider } from '@/core/container/provider'
import { MeetingQuestions } from './MeetingQuestions'
import { meetingServiceProvider } from './meetingServiceProvider'

export const meetingQuestionsProvider = provider(
  (ref) => new MeetingQuestions(ref.read(meetingServiceProvider)),
)
