import { expect, test } from 'vitest'
import { ContactItem } from '@/domain/contacts/ContactItem'
import { firstLetter } from './firstLetter'
import { groupByLetter } from './groupByLetter'

test.each([
  ['alice', 'A'],
  ['  Bob', 'B'],
  ['王大伟', 'W'],
  ['曾小贤', 'Z'],
  ['单雄信', 'S'],
  ['乐乐', 'L'],
  ['繁星', 'F'],
  ['7-Eleven', '#'],
  ['👩‍🚀 Zoe', '#'],
  ['Émile', '#'],
  ['', '#'],
])('"%s" stands under %s', (name, letter) => {
  expect(firstLetter(name)).toBe(letter)
})

test('sections follow the alphabet, what has no letter comes last, and order stays inside', () => {
  const contacts = ['王', '42', 'Bob', 'Will', 'ann'].map(
    (name) => new ContactItem({ id: name, name }),
  )
  const sections = groupByLetter(contacts, firstLetter)
  expect(
    sections.map(({ letter, contacts }) => [letter, ...contacts.map(({ name }) => name)]),
  ).toEqual([
    ['A', 'ann'],
    ['B', 'Bob'],
    ['W', '王', 'Will'],
    ['#', '42'],
  ])
})
