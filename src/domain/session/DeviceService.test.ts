import { expect, test } from 'vitest'
import { preferences } from '@/platform/preferences'
import { DeviceService } from './DeviceService'

test('a new installation gets one id, however many ask for it at once', async () => {
  await preferences.remove('app_device_id')
  const [first, second] = await Promise.all([
    DeviceService.getDeviceId(),
    DeviceService.getDeviceId(),
  ])
  expect(first).toMatch(/^[0-9a-f-]{36}$/)
  expect([second, await DeviceService.getDeviceId()]).toEqual([first, first])
})
