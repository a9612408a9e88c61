import { expect, test } from 'vitest'
import { compactMeetingTitle } from './compactMeetingTitle'
import { guestName, matchesGuest } from './meetingGuests'

test.each([
  ['whole', ' 1234567890123456 ', '1234567890123456'],
  ['shortened', '12345678901234567', '1234567890123456...'],
  ['without half an emoji', '123456789012345😀', '123456789012345...'],
  ['empty', '  ', ''],
])('a title is %s', (_, title, shown) => expect(compactMeetingTitle(title, 16)).toBe(shown))

const id = '0b8f9f6e-4a53-4d0e-9d2a-5f1f6a3f0c11'

test.each([
  [{ nickname: 'Ben', username: 'walker' }, 'Ben', { ben: true, ' WALK ': true, cid: false }],
  [{ nickname: '', username: 'walker' }, 'walker', { walk: true }],
  [{ nickname: id, username: 'walker' }, 'walker', { walk: true, '0b8f': false }],
  [{ nickname: 'Ben', username: id }, 'Ben', { ben: true, '0b8f': false, '': true }],
  [{ nickname: '', username: id }, '用户', { '0b8f': false, '': true }],
])('%o is called %s and found by what people see', (member, name, searches) => {
  expect(guestName(member)).toBe(name)
  const found = Object.keys(searches).map((query) => [query, matchesGuest(member, query)])
  expect(Object.fromEntries(found)).toEqual(searches)
})
