import { expect, test } from 'vitest'
import { ContactItem } from '@/domain/contacts/ContactItem'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageRow } from '@/testing/messageRow'
import { messageRows } from './messageRows'
import { peopleOf } from './People'

const today = new Date(2026, 4, 10)
const at = (hour: number, minute = 0, second = 0) => new Date(2026, 4, 10, hour, minute, second)

/** @param messages oldest first, as one reads them */
const conversation = (messages: Partial<MessageItem>[], contacts: readonly ContactItem[] = []) => ({
  messages: messages.map((given, index) => messageRow({ seq: index + 1, ...given })).reverse(),
  people: peopleOf(contacts, 'private'),
  today,
})

test.each<[string, Partial<MessageItem>[], string]>([
  ['a short pause', [{ createdAt: at(9) }, { createdAt: at(9, 5, 59) }], '[1 2]'],
  ['six minutes', [{ createdAt: at(9) }, { createdAt: at(9, 6) }], '[1] [2]'],
  [
    'somebody else in between',
    [{ createdAt: at(9) }, { createdAt: at(9), senderId: 'cid' }, { createdAt: at(9) }],
    '[1] [2] [3]',
  ],
])('runs of one person: %s', (_, messages, runs) => {
  const rows = messageRows(conversation(messages), [])
  const drawn = rows.map(
    ({ source, isFirstOfRun, isLastOfRun }) =>
      `${isFirstOfRun ? '[' : ''}${source.seq}${isLastOfRun ? ']' : ''}`,
  )
  expect(drawn.join(' ')).toBe(runs)
})

test('a day begins with its first message; today needs no word at the top', () => {
  const yesterday = new Date(2026, 4, 9, 23, 59)
  const starts = (...times: Date[]) =>
    messageRows(conversation(times.map((createdAt) => ({ createdAt }))), []).map(
      (row) => row.startsDay,
    )
  expect(starts(at(0), at(9))).toEqual([false, false])
  expect(starts(yesterday, yesterday, at(0))).toEqual([true, false, true])
})

test('people have the names and pictures of the contacts, else those on their messages', () => {
  const contacts = [new ContactItem({ id: '7', uuid: 'ben', name: 'Benny', avatar: '/ben.png' })]
  const rows = messageRows(
    conversation(
      [
        { senderId: 'ben', senderName: 'Ben', senderAvatar: '/old.png' },
        { senderId: 'cid', senderName: 'Cid', senderAvatar: '/cid-old.png' },
        { senderId: 'cid', senderName: 'uid 17', senderAvatar: '/cid.png' },
        { senderId: 'ann', senderName: '', isMe: true },
      ],
      contacts,
    ),
    [],
  )
  expect(rows.map(({ message, avatar }) => [message.senderName, avatar])).toEqual([
    ['Benny', '/ben.png'],
    ['Cid', '/cid.png'],
    ['用户', '/cid.png'],
    ['我', undefined],
  ])
})

test('a quote says what the quoted message says, as far as it is here', () => {
  const claim = { senderName: 'Ben', content: 'I owe you 500' }
  const said = { id: 'said', senderId: 'ben', senderName: 'Ben', content: 'Lunch?' }
  const answers = ['said', 'older'].map((msgId) => ({ replyTo: { ...claim, msgId } }))
  const before = conversation([said, ...answers])
  const rows = messageRows(before, [])
  expect(rows.map(({ message }) => message.replyTo?.content)).toEqual([
    undefined,
    'Lunch?',
    'I owe you 500',
  ])
  expect(messageRows(before, rows).every((row, index) => row === rows[index])).toBe(true)
})

test('only the rows that show something else are new objects', () => {
  const before = conversation([{ createdAt: at(9) }, { createdAt: at(10) }, { createdAt: at(11) }])
  const rows = messageRows(before, [])
  const arrived = messageRow({ seq: 4, createdAt: at(11, 1) })
  const [newest, ...others] = before.messages
  const reacted = {
    ...others[1]!,
    reactions: [{ emoji: '👍', userId: 'ann', userName: 'Ann', createdAt: at(12) }],
  }

  const withNew = messageRows({ ...before, messages: [arrived, newest!, ...others] }, rows)
  expect(withNew.map((row, index) => row === rows[index])).toEqual([true, true, false, false])

  const withReaction = messageRows({ ...before, messages: [newest!, others[0]!, reacted] }, rows)
  expect(withReaction.map((row, index) => row === rows[index])).toEqual([false, true, true])
})
