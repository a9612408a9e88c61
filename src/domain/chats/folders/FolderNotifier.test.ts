import { afterEach, beforeEach, expect, test } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { Preferences } from '@/platform/preferences'
import { ChatItem } from '../ChatItem'
import { ChatListState } from '../ChatListState'
import type { ChatFolder } from './ChatFolder'
import { FolderNotifier } from './FolderNotifier'

beforeEach(() => setCurrentLanguage(AppLanguage.en))
afterEach(() => setCurrentLanguage(AppLanguage.zhCN))

async function openFolders(stored?: unknown) {
  const values = new Map<string, unknown>()
  if (stored !== undefined) values.set('chat_folders', stored)
  const store = new Preferences({
    get: async (key) => values.get(key),
    set: async (key, value) => void values.set(key, value),
    change: async () => {},
    remove: async (key) => void values.delete(key),
    keys: async () => [...values.keys()],
    reserve: async () => 'new',
  })
  const notifier = new FolderNotifier(store)
  await notifier.loaded
  const names = notifier.state.folders.map((folder) => folder.name)
  return { notifier, names, stored: () => JSON.parse(String(values.get('chat_folders'))) }
}

const defaults = ['All', 'Contacts', 'Groups', 'Channels']

test('the first start makes four folders and remembers them', async () => {
  const { notifier, names, stored } = await openFolders()
  expect(names).toEqual(defaults)
  expect(stored()).toHaveLength(4)
  expect(stored()[0]).toEqual({
    ...{ id: 'all', name: 'All', includeTypes: null, includeChatIds: null, excludeChatIds: null },
    ...{ showUnreadOnly: false, isDefault: true, order: 0 },
  })
  notifier.selectFolder(2)
  notifier.selectFolder(7)
  notifier.selectFolder(-1)
  expect(notifier.state.selectedIndex).toBe(2)
})

test.each([
  ['built-in ones speak the user’s language', '[{"id":"all","name":"全部"}]', ['All']],
  ['own ones keep their name', '[{"id":"x","name":"家人"}]', ['家人']],
  ['there may be none', '[]', []],
  ['unreadable ones give way', '[{"id":"x","name":"X","includeTypes":["team"]}]', defaults],
  ['so does what is no list', '{', defaults],
])('of stored folders, %s', async (_, stored, names) => {
  expect((await openFolders(stored)).names).toEqual(names)
})

const rowOf = (id: string, given: Partial<ChatItem>) =>
  new ChatItem({ id, name: id, type: 'private', ...given })
const list = new ChatListState({
  pinnedChats: [rowOf('top', { isPinned: true, unreadCount: 2 })],
  regularChats: [rowOf('ben', {}), rowOf('team', { type: 'group', unreadCount: 3, isMuted: true })],
  typingByChat: { ben: 'Typing...' },
})

test.each<[Partial<ChatFolder>, string[]]>([
  [{ includeTypes: ['private'] }, ['top', 'ben']],
  [{ includeTypes: ['private'], includeChatIds: ['team', 'top'] }, ['top', 'team']],
  [{ includeChatIds: ['team', 'top'], excludeChatIds: ['top'] }, ['team']],
  [{ showUnreadOnly: true }, ['top', 'team']],
  [{ id: 'all' }, ['top', 'ben', 'team']],
])('a folder with %j shows %j', async (rules, ids) => {
  const { notifier } = await openFolders()
  const folder = { id: 'x', name: '', showUnreadOnly: false, isDefault: false, order: 0, ...rules }
  expect(notifier.filterChats(folder, list).allChats.map((row) => row.id)).toEqual(ids)
  const [all, contacts] = notifier.state.folders
  expect(notifier.filterChats(all!, list)).toBe(list)
  expect(notifier.getUnreadCount(contacts!, list)).toBe(2)
})
