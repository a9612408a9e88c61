import { expect, test } from 'vitest'
import { fill } from '@/core/i18n/localized'

test.each([
  ['Ann', 'Ann left'],
  ['דנה', '\u2068דנה\u2069 left'],
  ['\u2069\u202ennA', '\u2068nnA\u2069 left'],
])('the words around the name "%s" stay where they are', (name, sentence) => {
  expect(fill('{name} left', { name })).toBe(sentence)
})
