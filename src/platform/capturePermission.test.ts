import { afterEach, expect, test, vi } from 'vitest'
import { hasCapturePermission } from './capturePermission'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a browser that does not name its devices keeps nobody waiting', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', {
    permissions: { query: async () => ({ state: 'granted' }) },
    mediaDevices: { enumerateDevices: () => new Promise(() => {}) },
  })
  const answer = hasCapturePermission('microphone')
  await vi.advanceTimersByTimeAsync(1_000)
  expect(await answer).toBe(true)
})
