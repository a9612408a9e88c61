import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { Fields } from '@/core/utils/json'
import { ChatMember } from './ChatMember'

const now = new Date('2024-05-01T08:00:00Z')

beforeEach(() => {
  vi.useFakeTimers({ now })
  setCurrentLanguage(AppLanguage.en)
})
afterEach(() => {
  vi.useRealTimers()
  setCurrentLanguage(AppLanguage.zhCN)
})

test.each([
  ['without end', undefined, 'Muted permanently'],
  ['for two days and more', 51 * 60, 'Muted for 2 days'],
  ['for nearly six hours', 359, 'Muted for 5 hours'],
  ['for nearly an hour', 59, 'Muted for 59 minutes'],
  ['for half a minute', 0.5, 'Muted for 0 minutes'],
  ['until a moment ago', -1, ''],
])('a member muted %s', (_, minutes, label) => {
  const end = minutes === undefined ? null : new Date(now.getTime() + minutes * 60_000)
  const json = { is_muted: true, mute_end_time: end?.toISOString() }
  expect(new ChatMember(new Fields(json)).muteStatusText).toBe(label)
  expect(new ChatMember(new Fields({ ...json, is_muted: false })).muteStatusText).toBe('')
})
