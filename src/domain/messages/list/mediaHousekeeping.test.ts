import { expect, onTestFinished, test, vi } from 'vitest'
import { Guards } from '@/core/utils/Guard'
import { preloadImage } from '@/platform/preloadImage'
import { messageRow } from '@/testing/messageRow'
import { prefetchMediaThumbnails } from './mediaHousekeeping'

vi.mock('@/platform/preloadImage', () => ({ preloadImage: vi.fn(async () => {}) }))

test('covers that everybody may see are fetched ahead, but no drawing: it would be worked through at once', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const covers = ['https://a.example/a.jpg', '/uploads/images/b.jpg', '/uploads/avatars/c.svg']
  const rows = covers.map((thumbnail) => messageRow({ type: 'video', thumbnail }))
  void prefetchMediaThumbnails(new Guards().next(), rows)
  await vi.advanceTimersByTimeAsync(1_000)
  expect(vi.mocked(preloadImage).mock.calls).toEqual([['https://a.example/a.jpg']])
})
