import { expect, test } from 'vitest'
import { Fields } from '@/core/utils/json'
import { ChatMember } from '@/domain/chatService/models/ChatMember'
import { membersMeant, mentionQueryIn } from './mentionQuery'

test.each([
  ['@', ''],
  ['Hi @be', 'be'],
  ['mail@be', 'be'],
  ['@Ann and @b', 'b'],
  [`@${'x'.repeat(30)}`, 'x'.repeat(30)],
  [`@${'x'.repeat(31)}`, undefined],
  ['@Ben ', undefined],
  ['@Ben\n', undefined],
  ['Hi', undefined],
])('before the cursor %j the user names %j', (written, name) => {
  expect(mentionQueryIn(written)?.name).toBe(name)
})

test('somebody is found by nickname and username, in any letter case, but never oneself', () => {
  const members = [
    ['ann', 'Ann', 'anna'],
    ['ben', 'Benny', 'bb'],
    ['cat', '', 'Annabel'],
    ['dan', 'Dan', 'hannes'],
  ].map(
    ([user_id, nickname, username]) => new ChatMember(new Fields({ user_id, nickname, username })),
  )
  const found = (name: string) =>
    membersMeant(members, { start: 0, name }, 'ann').map(({ userId }) => userId)
  expect([found(''), found('aNN'), found('BB'), found('x')]).toEqual([
    ['ben', 'cat', 'dan'],
    ['cat', 'dan'],
    ['ben'],
    [],
  ])
})
