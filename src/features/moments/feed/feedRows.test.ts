import { expect, test } from 'vitest'
import type { Moment } from '@/domain/moments/Moment'
import { feedRows } from './feedRows'

const moments = (ids: string) => [...ids].map((id) => ({ id }) as Moment)

test.each([
  ['a page more', 'abc', 'abcde', 'abcde'],
  ['one gone and a page more', 'abcd', 'acdef', 'a-cdef'],
  ['the first ones gone', 'abcd', 'cd', '--cd'],
  ['something new above', 'abc', 'xabc', 'xabc'],
  ['something new above one that is gone', 'abc', 'xac', 'xa-c'],
  ['something new above, with the last ones gone', 'abc', 'xa', 'xa'],
  ['the last ones gone', 'abcd', 'ab', 'ab'],
  ['all but the last one gone, and a page more', 'abc', 'cde', '--cde'],
  ['another feed', 'abc', 'xyz', 'xyz'],
  ['nothing left', 'abc', '', ''],
])('places after %s', (_, before, after, places) => {
  const rows = feedRows(feedRows([], moments(before)), moments(after))
  expect(rows.map(({ id, moment }) => (moment ? id : '-')).join('')).toBe(places)
})
