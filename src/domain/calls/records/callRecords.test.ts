import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CallRecords } from './CallRecords'

const ENDED = 'call_terminal_tombstones_v1'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

function aStore(texts: Record<string, string> = {}) {
  const stored = new Map(Object.entries(texts))
  const records = new CallRecords({
    text: async (key) => stored.get(key),
    changeText: async (key, change) => void stored.set(key, change(stored.get(key))),
  })
  return { records, stored }
}

test('a call has ended for two minutes', async () => {
  const { records } = aStore()
  await records.recordEnd('7')
  vi.advanceTimersByTime(120_000)
  expect([await records.hasEnded('7'), await records.hasEnded('8')]).toEqual([true, false])
  vi.advanceTimersByTime(1)
  expect(await records.hasEnded('7')).toBe(false)
})

test('an answer counts once, and not for a call that has ended', async () => {
  const { records } = aStore()
  await records.recordAnswer('7')
  expect([await records.takeAnswer('7'), await records.takeAnswer('7')]).toEqual([true, false])
  await records.recordAnswer('8')
  await records.recordEnd('8')
  await records.recordAnswer('8')
  expect(await records.takeAnswer('8')).toBe(false)
})

test.each(['', 'no JSON', '[1]', '{"7":"soon"}'])(
  'what nobody can read (%s) is replaced',
  async (text) => {
    const { records, stored } = aStore({ [ENDED]: text })
    expect(await records.hasEnded('7')).toBe(false)
    await records.recordEnd('7')
    expect(JSON.parse(stored.get(ENDED) ?? '')).toEqual({ 7: Date.now() })
  },
)

test('the native side may write times as text, and the oldest of many calls are dropped', async () => {
  const times = Array.from({ length: 66 }, (_, index) => [`${index}`, String(Date.now() - index)])
  const { records } = aStore({ [ENDED]: JSON.stringify(Object.fromEntries(times)) })
  expect([await records.hasEnded('63'), await records.hasEnded('64')]).toEqual([true, false])
})
