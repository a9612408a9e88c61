import { afterEach, expect, test, vi } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { onlineStatusText } from './onlineStatusText'

afterEach(() => {
  vi.useRealTimers()
  setCurrentLanguage(AppLanguage.zhCN)
})

const HOUR = 60

test.each([
  [0.5, 'just now online', '刚刚在线'],
  [59, '59 min ago online', '59分钟前在线'],
  [HOUR, '1 hr ago online', '1小时前在线'],
  [6 * 24 * HOUR, '6 d ago online', '6天前在线'],
  [7 * 24 * HOUR, 'long time ago', '很久以前'],
  [undefined, 'offline', '离线'],
])('somebody who was here %s minutes ago is "%s"', (minutes, english, chinese) => {
  vi.useFakeTimers({ now: new Date(2026, 4, 20) })
  const lastSeen = minutes === undefined ? undefined : new Date(Date.now() - minutes * 60_000)
  expect(onlineStatusText({ isOnline: false, lastSeen })).toBe(chinese)
  setCurrentLanguage(AppLanguage.en)
  expect(onlineStatusText({ isOnline: false, lastSeen })).toBe(english)
  expect(onlineStatusText({ isOnline: true })).toBe('online')
})
