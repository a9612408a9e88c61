import { afterEach, expect, test } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { selfChatName } from './selfChatName'

afterEach(() => setCurrentLanguage(AppLanguage.zhCN))

test.each([
  [AppLanguage.zhTW, 'Ann（我）', 'Ann（我）'],
  [AppLanguage.en, 'Ann（我）', 'Ann (Me)'],
  [AppLanguage.en, undefined, 'Me'],
  [AppLanguage.en, 'Notes', 'Notes'],
])('%o: %s is called %s', (language, given, shown) => {
  setCurrentLanguage(language)
  expect(selfChatName(given)).toBe(shown)
})
