import { expect, test } from 'vitest'
import { Chat } from '@/domain/chatService/models/Chat'
import { ChatItem } from '@/domain/chats/ChatItem'
import { ContactItem } from '@/domain/contacts/ContactItem'
import type { ChatType } from '@/domain/kinds/ChatType'
import { headerFacts } from './headerFacts'

const ben = new ContactItem({ id: '7', uuid: 'ben', name: 'Benny', nicknameColor: 'red' })
const page = (chatType: ChatType, name = '') => ({ chatId: 'chat', chatType, name })
const row = (name: string) => new ChatItem({ id: 'chat', type: 'private', name, peerUserId: '7' })
const detail = (fields: object) => Chat.fromJson({ id: 'chat', ...fields })

test.each<[string, Parameters<typeof headerFacts>[0], string]>([
  [
    'the contact first',
    { page: page('private'), detail: detail({ name: 'Ben' }), row: row('Ben'), contacts: [ben] },
    'Benny',
  ],
  [
    'a group has no contact',
    { page: page('group'), detail: detail({ name: 'Hikers' }), row: row('Old'), contacts: [ben] },
    'Hikers',
  ],
  [
    'what is no name is passed over',
    {
      page: page('private', 'Ben'),
      detail: detail({ name: 'NULL' }),
      row: row('uid 7'),
      contacts: [],
    },
    'Ben',
  ],
  ['nothing known', { page: page('private'), contacts: [ben] }, '聊天'],
  ['nothing known yet', { page: page('private'), contacts: [ben], isLoading: true }, ''],
])('name: %s', (_, known, name) => {
  expect(headerFacts(known).name).toBe(name)
})

test('each fact comes from the best source that has it', () => {
  const known = {
    page: { ...page('private'), avatar: '/page.png' },
    detail: detail({ nickname_color: 'blue', premium_type: 'yearly', target_user_id: 'ben' }),
    contacts: [ben],
  }
  expect(headerFacts(known)).toMatchObject({
    nicknameColor: 'red',
    premiumType: 'yearly',
    avatar: '/page.png',
  })
})
