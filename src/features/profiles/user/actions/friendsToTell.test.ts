import { expect, test } from 'vitest'
import { ChatItem } from '@/domain/chats/ChatItem'
import { ContactItem } from '@/domain/contacts/ContactItem'
import { friendsToTell } from './friendsToTell'

test('contacts come first, and nobody twice', () => {
  const contacts = [
    new ContactItem({ id: '7', uuid: 'ben', name: 'Ben', username: 'benny' }),
    new ContactItem({ id: '7', uuid: 'ben', name: 'Ben again' }),
    new ContactItem({ id: '8', uuid: ' ', name: 'null', username: 'uid 8' }),
  ]
  const chats = [
    new ChatItem({ id: 'a', type: 'private', name: 'Ben', peerUserId: '7', peerUuid: 'ben-2' }),
    new ChatItem({ id: 'b', type: 'private', name: 'Cleo', peerUserId: '9' }),
    new ChatItem({ id: 'c', type: 'private', name: 'Cleo', peerUserId: '9', peerUuid: 'cleo' }),
    new ChatItem({ id: 'd', type: 'group', name: 'Hikers' }),
    new ChatItem({ id: 'e', type: 'private', name: 'Files', peerUuid: 'me', isSelf: true }),
  ]
  expect(friendsToTell(contacts, chats)).toEqual([
    { id: 'ben', name: 'Ben', username: 'benny' },
    { id: '8' },
    { id: '9', name: 'Cleo' },
  ])
})
