import { afterEach, expect, test } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { friendlyMeetingError } from './friendlyMeetingError'

afterEach(() => setCurrentLanguage(AppLanguage.zhCN))

const fallback = { zhCN: '失败', zhTW: '失敗', en: 'Failed' }

test.each([
  ['', '失败', '失敗', 'Failed'],
  ['Sorry, Meeting is full', '会议人数已满', '會議人數已滿', 'Meeting capacity reached'],
  ['会议人数已满', '会议人数已满', '會議人數已滿', 'Meeting capacity reached'],
  ['只有主持人可以', '只有主持人可以', '失敗', 'Failed'],
  ['Only the host may', 'Only the host may', 'Only the host may', 'Only the host may'],
])('"%s" becomes "%s", "%s" or "%s"', (message, ...expected) => {
  const said = [AppLanguage.zhCN, AppLanguage.zhTW, AppLanguage.en].map((language) => {
    setCurrentLanguage(language)
    return friendlyMeetingError(message, fallback)
  })
  expect(said).toEqual(expected)
})
