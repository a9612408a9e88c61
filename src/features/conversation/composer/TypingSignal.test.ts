import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TypingSignal } from './TypingSignal'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('the others hear of the first letter, of eight idle seconds and of an empty field', () => {
  const told = vi.fn()
  const typing = new TypingSignal(told)
  typing.wrote('H')
  vi.advanceTimersByTime(7_000)
  typing.wrote('He')
  vi.advanceTimersByTime(7_999)
  expect(told.mock.calls).toEqual([[true]])
  vi.advanceTimersByTime(1)
  typing.wrote('Hey')
  typing.wrote('')
  typing.stop()
  expect(told.mock.calls).toEqual([[true], [false], [true], [false]])
})
