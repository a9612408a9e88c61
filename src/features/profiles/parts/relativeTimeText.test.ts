import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { relativeTimeText } from './relativeTimeText'

const MINUTE_MS = 60_000

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 4, 20, 14, 30) })
})
afterEach(() => {
  vi.useRealTimers()
  setCurrentLanguage(AppLanguage.zhCN)
})

test.each([
  [-60, 'Just now', '刚刚'],
  [59 / 60, 'Just now', '刚刚'],
  [59, '59 min ago', '59分钟前'],
  [61, '1 hr ago', '1小时前'],
  [24 * 60, '1 day ago', '1天前'],
  [6.9 * 24 * 60, '6 days ago', '6天前'],
  [8 * 24 * 60, '5/12', '5月12日'],
])('%s minutes ago is %s', (minutes, english, chinese) => {
  const time = new Date(Date.now() - minutes * MINUTE_MS)
  expect(relativeTimeText(time)).toBe(chinese)
  setCurrentLanguage(AppLanguage.en)
  expect(relativeTimeText(time)).toBe(english)
})
