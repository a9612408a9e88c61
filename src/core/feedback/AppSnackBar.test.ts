import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeLifecycle } from '@/testing/fakeLifecycle'
import { SnackBars } from './AppSnackBar'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('a message goes by itself, but waits for a user who is in another app', () => {
  const { lifecycle, enter } = fakeLifecycle()
  const bars = new SnackBars(lifecycle)
  bars.show('Sent')
  vi.advanceTimersByTime(2_000)
  expect(bars.shown()).toBeUndefined()

  enter('paused')
  bars.error('Not sent')
  vi.advanceTimersByTime(60_000)
  enter('resumed')
  vi.advanceTimersByTime(1_000)
  expect(bars.shown()?.message).toBe('Not sent')
  vi.advanceTimersByTime(1_000)
  expect(bars.shown()).toBeUndefined()
})
