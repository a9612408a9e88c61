import { expect, test } from 'vitest'
import { searchTimeText } from '@/features/search/searchTimeText'
import { dateDividerText } from './dateDividerText'

const now = new Date(2026, 2, 7, 18)

test.each<[Date, string, string]>([
  [new Date(2026, 2, 7, 9, 5), '今天', '09:05'],
  [new Date(2026, 2, 6, 23, 59), '昨天', '03-06 23:59'],
  [new Date(2026, 0, 31, 14, 7), '1/31', '01-31 14:07'],
  [new Date(2023, 11, 25, 0, 0), '2023/12/25', '2023-12-25 00:00'],
])('%s is written %s above a day and %s beside a result', (time, day, found) => {
  expect(dateDividerText(time, now)).toBe(day)
  expect(searchTimeText(time, now)).toBe(found)
})
