import { provider } from '../../container/provider'
import { MediaSession } from '../media/MediaSession'
import { apiClientProvider } from './apiClientProvider'
import { SystemSettingsService } from './SystemSettingsService'

export const systemSettingsServiceProvider = provider(
  (ref) => new SystemSettingsService(ref.watch(apiClientProvider), MediaSession.configureDelivery),
)
