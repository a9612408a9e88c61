import { afterEach, expect, test } from 'vitest'
import { AppLanguage } from './AppLanguage'
import { fill, listed, setCurrentLanguage, type Texts } from './localized'
import { publicIdPending, publicIdWithValue } from './publicIdTexts'
import { texts } from './texts'

afterEach(() => setCurrentLanguage(AppLanguage.zhCN))

test('a text has the same placeholders in every language', () => {
  const placeholders = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort().join()
  const odd = Object.entries<Texts>(texts).filter(
    ([, { zhCN, zhTW, en }]) => new Set([zhCN, zhTW, en].map(placeholders)).size > 1,
  )
  expect(odd).toEqual([])
})

test('words and lists follow the language', () => {
  setCurrentLanguage(AppLanguage.en)
  const ago = (count: number) => fill('{count} {count:day|days} ago', { count })
  expect([ago(0), ago(1), ago(2)]).toEqual(['0 days ago', '1 day ago', '2 days ago'])
  expect(listed(['Ann', 'Ben', 'Cem'])).toBe('Ann, Ben, Cem')
  setCurrentLanguage(AppLanguage.zhTW)
  expect(listed(['安', '本'])).toBe('安、本')
})

test.each([
  [AppLanguage.zhCN, 'Brindo号待生成', 'Brindo号：123456'],
  [AppLanguage.zhTW, 'Brindo號待生成', 'Brindo號：123456'],
  [AppLanguage.en, 'Brindo ID pending', 'Brindo ID: 123456'],
])('the public id is named in the current language: $code', (language, pending, withValue) => {
  setCurrentLanguage(language)
  expect(publicIdPending()).toBe(pending)
  expect(publicIdWithValue('123456')).toBe(withValue)
})
