import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeLifecycle } from '@/testing/fakeLifecycle'
import { SecondsLeft } from './SecondsLeft'

const NOW = 1_800_000_000_000

beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

/** One minute, which began so many milliseconds ago. */
function minute(ago: number) {
  const { lifecycle, enter } = fakeLifecycle()
  const elapsed = () => Date.now() - NOW + ago
  return { left: new SecondsLeft({ seconds: 60, elapsed }, lifecycle), enter }
}

test.each([
  { ago: 10_300, shown: 50, next: 700 },
  // The clock of this device is late.
  { ago: -5_000, shown: 60, next: 6_000 },
  { ago: 59_999, shown: 1, next: 1 },
])('$ago ms after its start it shows $shown and changes $next ms later', ({ ago, shown, next }) => {
  const { left } = minute(ago)
  vi.advanceTimersByTime(next - 1)
  expect(left.state).toBe(shown)
  vi.advanceTimersByTime(1)
  expect(left.state).toBe(shown - 1)
})

test('nothing ticks after the end or in the background, and the way back shows the right number', () => {
  expect(minute(60_000).left.state).toBe(0)
  const { left, enter } = minute(0)
  enter('paused')
  expect(vi.getTimerCount()).toBe(0)
  vi.advanceTimersByTime(20_000)
  enter('resumed')
  expect(left.state).toBe(40)
})
