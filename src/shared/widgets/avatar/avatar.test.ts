import { describe, expect, test } from 'vitest'
import { avatarColorsFor, parseAvatarPalette } from './avatarPalette'
import { paidPlan } from './paidPlan'

describe('the colours behind an initial', () => {
  const builtIn = parseAvatarPalette('')
  const line = '#102030, #A0b0C0'
  const lines = (count: number) => Array(count).fill(line).join('\r\n')

  test.each([
    ['five lines', lines(5), 5],
    ['ten lines and a line break at the end', `${lines(10)}\n`, 10],
    ['four lines', lines(4), builtIn.length],
    ['eleven lines', lines(11), builtIn.length],
    ['a blank line', `${lines(3)}\n\n${lines(2)}`, builtIn.length],
    ['three colours in a line', `${lines(5)},#000000`, builtIn.length],
    ['a letter that is no digit', `${lines(5)}\n#10203G,#000000`, builtIn.length],
  ])('a palette with %s', (_, text, count) => {
    const pairs = parseAvatarPalette(text)
    expect(pairs).toHaveLength(count)
    expect(pairs === builtIn || pairs[0]).toEqual(pairs === builtIn || ['#102030', '#A0b0C0'])
  })

  test('depend on the seed alone', () => {
    expect(avatarColorsFor(builtIn, 'abc')).toBe(builtIn[3])
    expect(avatarColorsFor(builtIn, ' ABC ')).toBe(builtIn[3])
    expect(avatarColorsFor(builtIn, '')).toBe(builtIn[3])
    expect(avatarColorsFor(builtIn, '9f1c2b7e-1111-4222-8333-abcdefabcdef')).toBeDefined()
  })
})

test.each([
  [undefined, undefined],
  ['', undefined],
  ['free', undefined],
  [' yearly ', 'yearly'],
  ['ANNUAL plan', 'yearly'],
  ['Season', 'quarterly'],
  ['quarter', 'quarterly'],
])('the membership %j is the plan %j', (key, plan) => {
  expect(paidPlan(key)).toBe(plan)
})
