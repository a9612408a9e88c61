import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { selectionTimeLabel } from '../editing/selectionTimeLabel'
import { lastSeenLabel } from '../preview/lastSeenLabel'
import { mobileInboxDateLabel } from './mobileInboxDateLabel'

/** A Wednesday. */
const now = new Date(2026, 4, 20, 14, 30)

beforeEach(() => {
  vi.useFakeTimers({ now })
  setCurrentLanguage(AppLanguage.en)
})
afterEach(() => {
  vi.useRealTimers()
  setCurrentLanguage(AppLanguage.zhCN)
})

test.each([
  ['today', new Date(2026, 4, 20, 9, 5), '09:05', '09:05'],
  ['in an hour, past midnight', new Date(2026, 4, 21, 0, 10), '00:10', '00:10'],
  ['late yesterday', new Date(2026, 4, 19, 23, 59), 'Yesterday', '昨天'],
  ['on Monday', new Date(2026, 4, 18), 'Mon', '星期一'],
  ['on Sunday', new Date(2026, 4, 17), 'Sun', '星期日'],
  ['in March', new Date(2026, 2, 5), '3/5', '3月5日'],
  ['in another year', new Date(2023, 2, 5), '3/5/2023', '2023年3月5日'],
  ['never', undefined, '', ''],
])('the inbox says of what was written %s: %s', (_, time, english, chinese) => {
  expect(mobileInboxDateLabel(time, now, AppLanguage.en)).toBe(english)
  expect(mobileInboxDateLabel(time, now, AppLanguage.zhTW)).toBe(chinese)
})

const minutes = (count: number) => new Date(now.getTime() - count * 60_000)
const days = (count: number) => minutes(count * 24 * 60)

test.each([
  [minutes(-60), 'just now', 'just now'],
  [minutes(0.5), 'just now', 'just now'],
  [minutes(59), '59 min ago', '59 min ago'],
  [minutes(23 * 60), '15:30', '23 hr ago'],
  [days(6), '6 days ago', '6 days ago'],
  [days(10), '5/10', '5/10'],
])('%s is %s for who picks conversations, %s for who was here', (time, picked, seen) => {
  expect(selectionTimeLabel(time)).toBe(picked)
  expect(lastSeenLabel(time)).toBe(seen)
})
