import { provider } from '../../container/provider'
import { apiClientProvider } from '../api/apiClientProvider'
import { MeetingService } from './MeetingService'

export const meetingServiceProvider = provider(
  (ref) => new MeetingService(ref.watch(apiClientProvider)),
)
