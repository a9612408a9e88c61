import { provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { MediaSession } from '@/domain/api/MediaSession'
import { SystemSettingsService } from './SystemSettingsService'

export const systemSettingsServiceProvider = provider(
  (ref) => new SystemSettingsService(ref.watch(apiClientProvider), MediaSession.configureDelivery),
)
