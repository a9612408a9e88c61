import { expect, onTestFinished, test, vi } from 'vitest'
import { keepScreenOn } from './keepScreenOn'

test('where the engine wants a tap for it, the screen stays on from the next one', async () => {
  const request = vi.spyOn(navigator.wakeLock, 'request')
  onTestFinished(() => request.mockRestore())
  request.mockRejectedValueOnce(new DOMException('No tap', 'NotAllowedError'))
  request.mockResolvedValue({ release: async () => {} } as WakeLockSentinel)
  const letScreenSleep = keepScreenOn()
  onTestFinished(letScreenSleep)
  await vi.waitFor(() => {
    document.body.click()
    expect(request).toHaveBeenCalledTimes(2)
  })
})
