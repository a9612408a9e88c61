import { expect, test } from 'vitest'
import { Chat } from '@/domain/chatService/models/Chat'
import { ChatItem } from './ChatItem'
import { privatePeerUuid } from './privatePeerUuid'

const contacts = [
  { id: '7', uuid: 'ben' },
  { id: '8', uuid: 'chat' },
]
const detail = (target: string, given = {}) =>
  Chat.fromJson({ id: 'chat', uuid: 'chat', type: 1, target_user_id: target, ...given })
const row = (given: Partial<ChatItem>) =>
  new ChatItem({ id: 'chat', name: '', type: 'private', ...given })

test.each([
  ['the detail says so', { detail: detail(' ben '), row: row({ peerUuid: 'ann' }) }, 'ben'],
  [
    'a detail of another chat is no help',
    { detail: detail('ben', { id: 'x', uuid: 'x' }) },
    undefined,
  ],
  ['nor is that of a group', { detail: detail('ben', { type: 2 }) }, undefined],
  ['the row knows', { detail: detail(''), row: row({ peerUuid: 'ben' }) }, 'ben'],
  [
    'the row has a number that a contact has',
    { row: row({ peerUuid: ' ', peerUserId: '7' }) },
    'ben',
  ],
  ['nobody has that number', { row: row({ peerUserId: '9' }) }, undefined],
  ['the chat is no person', { detail: detail('chat'), row: row({ peerUserId: '8' }) }, undefined],
  ['the row is another one', { row: row({ id: 'x', peerUuid: 'ben' }) }, undefined],
])('the other person of a chat: %s', (_, known, uuid) => {
  expect(privatePeerUuid('chat', { contacts, ...known })).toBe(uuid)
})
