import { afterEach, expect, test } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { subscriberCountText } from './subscriberCountText'

afterEach(() => setCurrentLanguage(AppLanguage.zhCN))

test.each([
  [9_999, '9999', '9999'],
  [10_000, '1.0万', '10.0k'],
  [15_400, '1.5万', '15.4k'],
])('%s subscribers are %s, or %s in English', (count, chinese, english) => {
  expect(subscriberCountText(count)).toBe(chinese)
  setCurrentLanguage(AppLanguage.en)
  expect(subscriberCountText(count)).toBe(english)
})
