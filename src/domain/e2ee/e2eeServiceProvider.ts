import { provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { DeviceService } from '@/domain/session/DeviceService'
import { secrets } from '@/platform/secrets'
import { E2EEService } from './E2EEService'

export const e2eeServiceProvider = provider(
  (ref) =>
    new E2EEService(ref.watch(apiClientProvider), {
      userId: () => ref.read(accountProvider),
      deviceId: DeviceService.getDeviceId,
      secrets,
    }),
)
