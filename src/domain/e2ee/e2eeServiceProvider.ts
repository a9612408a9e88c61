import { provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { DeviceService } from '@/domain/session/DeviceService'
import { TokenStorage } from '@/domain/session/TokenStorage'
import { secrets } from '@/platform/secrets'
import { E2EEService } from './E2EEService'

export const e2eeServiceProvider = provider(
  (ref) =>
    new E2EEService(ref.watch(apiClientProvider), {
      userId: TokenStorage.getUserId,
      deviceId: DeviceService.getDeviceId,
      secrets,
    }),
)
