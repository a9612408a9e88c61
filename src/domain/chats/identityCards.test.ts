import { expect, test } from 'vitest'
import { ContactItem } from '@/domain/contacts/ContactItem'
import { publicCard } from '@/domain/contacts/publicCard'
import { groupCard, groupInviteToken } from './groupCard'

test.each([
  ['group:aZ_9-x', 'aZ_9-x'],
  ['group:', undefined],
  ['group:a/../b', undefined],
  [`group:${'a'.repeat(101)}`, undefined],
  ['aZ9', undefined],
])('the card %s invites with %s', (userId, token) => {
  expect(groupInviteToken(userId)).toBe(token)
})

test('a group without an invitation has no card', () => {
  expect(groupCard({ name: 'Hikers', inviteLink: ' abc ' })?.userId).toBe('group:abc')
  expect(groupCard({ name: 'Hikers', inviteLink: 'https://a.example/abc' })).toBeUndefined()
  expect(groupCard({ name: 'Hikers', inviteLink: undefined })).toBeUndefined()
})

test('a card names a contact as they call themselves', () => {
  const contact = { id: '7', name: 'Boss', remark: 'Boss', username: 'ann' }
  expect(publicCard(new ContactItem({ ...contact, nickname: ' Ann ' })).nickname).toBe('Ann')
  expect(publicCard(new ContactItem({ ...contact, nickname: ' ' }))).toMatchObject({
    userId: '7',
    nickname: 'ann',
  })
})
