import { expect, onTestFinished, test, vi } from 'vitest'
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

test('a device without room for its id has one until the client ends', async () => {
  vi.resetModules()
  const { preferences } = await import('@/platform/preferences')
  vi.spyOn(preferences, 'set').mockRejectedValue(new Error('Full'))
  await preferences.remove('app_device_id')
  const { DeviceService } = await import('./DeviceService')
  expect(await DeviceService.getDeviceId()).toBe(await DeviceService.getDeviceId())
})

test.each([
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 18_7 like Mac OS X) AppleWebKit/605.1.15', 'iPhone'],
  ['Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36', 'Android'],
])('a browser that calls itself "%s" runs on an "%s"', async (userAgent, name) => {
  vi.stubGlobal('navigator', { userAgent })
  onTestFinished(() => void vi.unstubAllGlobals())
  expect(await DeviceService.getDeviceName()).toBe(name)
})
