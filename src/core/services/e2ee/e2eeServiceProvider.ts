import { secrets } from '../../../platform/secrets'
import { provider } from '../../container/provider'
import { apiClientProvider } from '../api/apiClientProvider'
import { DeviceService } from '../api/DeviceService'
import { TokenStorage } from '../api/TokenStorage'
import { E2EEService } from './E2EEService'

export const e2eeServiceProvider = provider(
  (ref) =>
    new E2EEService(ref.watch(apiClientProvider), {
      userId: TokenStorage.getUserId,
      deviceId: DeviceService.getDeviceId,
      secrets,
    }),
)
