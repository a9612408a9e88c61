import { provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { MeetingService } from './MeetingService'

export const meetingServiceProvider = provider(
  (ref) => new MeetingService(ref.watch(apiClientProvider)),
)
