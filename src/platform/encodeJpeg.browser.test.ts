import { afterEach, expect, test, vi } from 'vitest'
import { aPhoto } from '@/testing/aPhoto'
import { encodeJpeg } from './encodeJpeg'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a picture that is never drawn holds nobody up for ever', async () => {
  const photo = await (await aPhoto()).blob()
  const terminate = vi.fn()
  const silentWorker = class {
    postMessage() {}
    terminate = terminate
  }
  vi.stubGlobal('Worker', silentWorker)
  vi.useFakeTimers()
  const drawing = encodeJpeg(photo, { sizeFor: (size) => size, quality: 0.8 })
  const outcome = expect(drawing).rejects.toThrow('too long')
  await vi.waitUntil(() => vi.getTimerCount() > 0)
  await vi.advanceTimersByTimeAsync(30_000)
  await outcome
  expect(terminate).toHaveBeenCalledOnce()
})
