import { asyncProvider } from '@/core/container/provider'
import { DeviceService } from '@/domain/session/DeviceService'
import { systemName } from '@/platform/device'

/** What this device tells about itself. */
export const thisDeviceProvider = asyncProvider(async () => {
  const [model, system] = await Promise.all([DeviceService.getDeviceName(), systemName()])
  return { model, system }
})
