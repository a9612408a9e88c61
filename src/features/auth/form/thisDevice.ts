import { DeviceService } from '@/domain/session/DeviceService'

/** What every sign-in tells the server about the device. */
export async function thisDevice() {
  const [deviceId, deviceName] = await Promise.all([
    DeviceService.getDeviceId(),
    DeviceService.getDeviceName(),
  ])
  return { deviceId, deviceName }
}
