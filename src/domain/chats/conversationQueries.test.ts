import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { ApiClient } from '@/domain/api/ApiClient'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { unreadBulletinsProvider } from '@/domain/bulletins/bulletinProvider'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { unreadFilesProvider } from '@/domain/fileTransfer/fileAssistantProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { fakeInbox } from '@/testing/fakeInbox'
import { ChatItem } from './ChatItem'
import { chatDetailProvider } from './chatDetailProvider'
import { chatListProvider } from './chatListProvider'
import { chatMembersProvider } from './chatMembersProvider'
import { forwardChatsProvider, loadForwardChats } from './forwardChatsProvider'
import { inboxUnreadProvider } from './inboxUnreadProvider'
import { knownDetailProvider } from './knownDetailProvider'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const rowOf = (id: string, given: Partial<ChatItem> = {}) =>
  new ChatItem({ id, name: id, type: 'private', ...given })

/** The providers over a server that answers what the test says. */
function openClient(answer: () => FakeAnswer, account = 'ann') {
  const server = fakeHttp(answer)
  const api = new ApiClient(server.http)
  const inbox = fakeInbox()
  const container = createContainer([
    override(apiClientProvider, api),
    override(accountProvider, account),
    override(chatListProvider, inbox.list),
    override(unreadBulletinsProvider, 4),
    override(unreadFilesProvider, 10),
  ])
  return { ...server, ...inbox, container }
}

test('a conversation that is opened again within a minute is there at once', async () => {
  const { container, paths } = openClient(() => ({ body: { code: 0, data: { id: 'c' } } }))
  const look = async () => {
    const leave = container.listen(chatDetailProvider('c'), () => {})
    await vi.advanceTimersByTimeAsync(1_000)
    expect(container.read(chatDetailProvider('c')).value?.id).toBe('c')
    leave()
  }
  await look()
  await vi.advanceTimersByTimeAsync(50_000)
  await look()
  expect(paths()).toEqual(['/chat/c'])
  await vi.advanceTimersByTimeAsync(60_000)
  await look()
  expect(paths()).toHaveLength(2)
})

test('whoever is signed out sees no members; a refusal takes away nobody whom one has seen', async () => {
  const signedOut = openClient(() => ({}), '')
  expect(await signedOut.container.notifier(chatMembersProvider('c')).future).toEqual([])
  expect(signedOut.paths()).toEqual([])

  const answers = [{ body: { code: 0, data: [{ user_id: 'ben' }] } }, { body: { code: 403 } }]
  const { container } = openClient(() => answers.shift()!)
  container.listen(chatMembersProvider('c'), () => {})
  await vi.advanceTimersByTimeAsync(1_000)
  container.invalidate(chatMembersProvider('c'))
  await vi.advanceTimersByTimeAsync(1_000)
  expect(container.read(chatMembersProvider('c'))).toMatchObject({
    status: 'failed',
    value: [{ userId: 'ben' }],
  })
})

test.each([
  ['', 1_000],
  [', also when an older question is on its way then', 100],
])('whoever has left while there was no connection is gone after it%s', async (_, gapEndsAt) => {
  const answers = [[{ user_id: 'ann' }, { user_id: 'ben' }], [{ user_id: 'ann' }]]
  const answer = () => ({ after: 200, body: { code: 0, data: answers.shift() } })
  const { container } = openClient(answer)
  container.listen(chatMembersProvider('c'), () => {})
  await vi.advanceTimersByTimeAsync(gapEndsAt)
  container.notifier(webSocketServiceProvider).announceGap()
  await vi.advanceTimersByTimeAsync(1_000)
  expect(container.read(chatMembersProvider('c')).value).toMatchObject([{ userId: 'ann' }])
})

test('a load that fails takes away nothing, and is repeated until the server has answered', async () => {
  const ofAdmin = { body: { code: 0, data: { id: 'c', my_role: 2 } } }
  const ofMember = { body: { code: 0, data: { id: 'c', my_role: 1 } } }
  const down = { status: 502 }
  const ended = { status: 404, body: { code: 404, message: '会话不存在' } }
  const answers: FakeAnswer[] = [ofAdmin, down, down, ofMember, ofMember, down, ended, ended]
  const { container, paths } = openClient(() => answers.shift()!)
  const known = () => container.read(knownDetailProvider('c'))
  container.listen(knownDetailProvider('c'), () => {})
  await vi.advanceTimersByTimeAsync(100)
  expect(known()).toMatchObject({ status: 'ready', chat: { myRole: ChatRole.admin } })

  container.invalidate(chatDetailProvider('c'))
  await vi.advanceTimersByTimeAsync(1_000)
  expect(known()).toMatchObject({ status: 'failed', chat: { myRole: ChatRole.admin } })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(known()).toMatchObject({ status: 'ready', chat: { myRole: ChatRole.member } })

  container.notifier(webSocketServiceProvider).announceGap()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(known()).toEqual({ status: 'gone' })
  expect(paths()).toHaveLength(8)
})

const self = { target_uuid: 'ann', is_self: true, type: 1, chat_id: 9 }

test.each([
  ['the own one first', self, ['9', 'a']],
  ['no own one that belongs to somebody else', { ...self, target_uuid: 'ben' }, ['a']],
  ['no own one that is a group', { ...self, type: 2 }, ['a']],
])('messages can be forwarded to every conversation, %s', async (_, data, ids) => {
  const { container, show, paths } = openClient(() => ({ body: { code: 0, data } }))
  show(rowOf('a'))
  const loaded = loadForwardChats(container)
  await vi.advanceTimersByTimeAsync(1_000)
  expect((await loaded).map((row) => row.id)).toEqual(ids)
  await loadForwardChats(container)
  expect(paths()).toEqual(['/chat/self/target'])
})

test('a list with the own conversation needs no question', async () => {
  const { container, show, paths } = openClient(() => ({}))
  show(rowOf('a'), rowOf('me', { isSelf: true }))
  expect(await loadForwardChats(container)).toEqual(container.read(forwardChatsProvider))
  expect(paths()).toEqual([])
})

test.each<[string, FakeAnswer]>([
  ['refuses', { body: { code: 500 } }],
  ['takes too long', { after: 5_000, body: { code: 0, data: self } }],
])('a server that %s is asked again for the next message', async (_, answer) => {
  const answers = [answer, { body: { code: 0, data: self } }]
  const { container, show } = openClient(() => answers.shift()!)
  show(rowOf('a'))
  const load = async () => {
    const loaded = loadForwardChats(container)
    await vi.advanceTimersByTimeAsync(4_000)
    return (await loaded).map((row) => row.id)
  }
  expect(await load()).toEqual(['a'])
  await vi.advanceTimersByTimeAsync(2_000)
  expect(await load()).toEqual(['9', 'a'])
})

test('the unread total counts bulletins, files and muted conversations, and changes with nothing else', async () => {
  const { container, show, list, tell } = openClient(() => ({}))
  show(rowOf('a', { unreadCount: 2, isMuted: true }), rowOf('b', { unreadCount: 1 }), rowOf('c'))
  const told = vi.fn()
  container.listen(inboxUnreadProvider, told)
  expect(container.read(inboxUnreadProvider)).toBe(17)
  await tell({ type: 'typing', chat_id: 'a', user_id: 'ben' })
  list.updateLastMessage('c', { text: 'Hi', type: 'text' })
  expect(told).not.toHaveBeenCalled()
  list.markAsRead('a')
  expect(told).toHaveBeenCalledWith(15, 17)
})
