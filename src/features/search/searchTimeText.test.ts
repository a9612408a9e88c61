import { expect, test } from 'vitest'
import { searchTimeText } from './searchTimeText'

const now = new Date(2026, 2, 7, 14)

test.each([
  [new Date(2026, 2, 7, 0, 5), '00:05'],
  [new Date(2026, 2, 6, 23, 59), '03-06 23:59'],
  [new Date(2025, 11, 31, 9, 5), '2025-12-31 09:05'],
])('a message of %s was written at %s', (time, text) => {
  expect(searchTimeText(time, now)).toBe(text)
})
