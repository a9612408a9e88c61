import { expect, test } from 'vitest'
import { fitsPattern } from './fitsPattern'

test.each([
  ['13912345678', '^1\\d{10}$', true],
  ['1391234567', '^1\\d{10}$', false],
  ['张三', '^[\\u4e00-\\u9fa5]{2,}$', true],
  ['anything', '(', true],
  // With the engine's own patterns this test would not end.
  [`${'a'.repeat(60)}!`, '^((a+))+$', false],
])('"%s" fits the pattern %s: %s', (text, pattern, fits) => {
  expect(fitsPattern(text, pattern)).toBe(fits)
})
