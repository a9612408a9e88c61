import { expect, test, vi } from 'vitest'
import { ServerTime } from './ServerTime'

const SENT = Date.UTC(2026, 0, 1)
const AHEAD = 90_000

test('learns the offset from half the round trip', () => {
  const clock = new ServerTime()
  const listener = vi.fn()
  clock.listen(listener)
  expect(clock.corrected(SENT)).toBe(SENT)
  expect(clock.fresh(SENT)).toBe(false)

  clock.ping(7, SENT)
  clock.pong(7, SENT + 100 + AHEAD, SENT + 200)
  expect(clock.corrected(SENT)).toBe(SENT + AHEAD)
  expect(listener).toHaveBeenCalledOnce()
  expect([-1, 0, 9_999, 10_000].map((age) => clock.fresh(SENT + 200 + age))).toEqual([
    false,
    true,
    true,
    false,
  ])
})

test.each<[string, { seq?: number; time?: unknown; after?: number; stillWaits: boolean }]>([
  ['of an older ping', { seq: 1, stillWaits: true }],
  ['with its time as text', { time: String(SENT), stillWaits: true }],
  ['with its time in seconds', { time: SENT / 1_000, stillWaits: true }],
  ['after too long a round trip', { after: 4_001, stillWaits: false }],
  ['from before its ping', { after: -1, stillWaits: false }],
])('a pong %s sets nothing', (_, { seq = 2, time = SENT + AHEAD, after = 0, stillWaits }) => {
  const clock = new ServerTime()
  clock.ping(1, SENT)
  clock.ping(2, SENT)
  clock.pong(seq, time, SENT + after)
  expect(clock.corrected(SENT)).toBe(SENT)

  clock.pong(2, SENT + AHEAD, SENT)
  expect(clock.corrected(SENT)).toBe(stillWaits ? SENT + AHEAD : SENT)
})
