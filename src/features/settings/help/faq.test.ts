import { expect, test } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { faqIn, searchFaq } from './faq'

const { en, zhCN, zhTW } = AppLanguage

test.each([
  [en, 'block', ['Chats & Messages 1', 'Moments 1', 'Privacy & Security 1']],
  [en, 'PASSWORD', ['Getting Started 1', 'Privacy & Security 1', 'Account & Settings 1']],
  [en, 'Riverside', ['Getting Started 1', 'Account & Settings 1']],
  [zhTW, 'xx', ['聯絡人 1']],
  [zhCN, 'no such thing', []],
])('%o: "%s" is found in %j', (language, query, found) => {
  const faq = searchFaq(faqIn(language, 'Riverside'), query)
  expect(faq.map(({ title, items }) => `${title} ${items.length}`)).toEqual(found)
})
