import { beforeEach, expect, test, vi } from 'vitest'
import { Deferred } from '@/core/utils/Deferred'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { Message } from '@/domain/chatService/models/Message'
import { keyValueStore } from '@/platform/KeyValueStore'
import { Preferences } from '@/platform/preferences'
import type { Deletion } from './Deletion'
import { Deletions } from './Deletions'

beforeEach(() => {
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

const reply = (code: number) => ({ code, message: '' }) as ApiResponse<never>
const silence = new Promise<never>(() => {})
const last = { seq: 7, time: Date.UTC(2026, 4, 1, 8) }

/** A device on which people sign in one after another; the server has heard what `told` says. */
class Device {
  readonly disk = new Preferences(keyValueStore('preferences'))
  readonly told: string[] = []
  answer: () => Promise<ApiResponse<never>> = async () => reply(0)
  newest = { seq: 7, created_at: '2026-05-01T08:00:00Z' }

  signIn(account: string): Deletions {
    const hear = (request: string) => async (chatId: string, messageId?: string) => {
      this.told.push([account, request, chatId, messageId].filter(Boolean).join(' '))
      return this.answer()
    }
    const chats = {
      deleteMessage: hear('delete'),
      revokeMessage: hear('revoke'),
      hideChat: hear('hide'),
      clearChatHistory: hear('clear'),
      clearChatHistoryForBoth: hear('clear-both'),
      peekMessages: async () => ({ ...reply(0), data: [Message.fromJson(this.newest)] }),
    }
    return new Deletions({ account, chats, disk: this.disk })
  }
}

const deletions: [what: string, method: 'tell' | 'ask', deletion: Deletion][] = [
  ['delete chat m', 'tell', { kind: 'message', chatId: 'chat', messageId: 'm' }],
  ['revoke chat m', 'ask', { kind: 'messageForAll', chatId: 'chat', messageId: 'm' }],
  ['hide chat', 'tell', { kind: 'chat', chatId: 'chat', last }],
  ['clear chat', 'ask', { kind: 'history', chatId: 'chat', last }],
  ['clear-both chat', 'ask', { kind: 'historyForBoth', chatId: 'chat', last }],
]

test.each(deletions)('"%s" outlives a page that closes at once', async (what, method, deletion) => {
  const device = new Device()
  // The request never goes out: the page has closed before.
  const closed = device.signIn('ann')
  void closed[method](deletion)
  closed.dispose()
  await vi.runAllTimersAsync()
  await device.signIn('ben').run()
  expect(device.told).toEqual([])

  device.answer = () => silence
  const unanswered = device.signIn('ann')
  void unanswered.run()
  await vi.advanceTimersByTimeAsync(100)
  unanswered.dispose()
  device.answer = async () => reply(0)
  await device.signIn('ann').run()
  expect(device.told).toEqual([`ann ${what}`, `ann ${what}`])

  await vi.runAllTimersAsync()
  await device.signIn('ann').run()
  expect(device.told).toHaveLength(2)
})

test.each<[string, Partial<Device['newest']>, Deletion['last'], boolean]>([
  ['nobody', {}, last, true],
  ['somebody', { seq: 8 }, last, false],
  ['nobody, for a device that knows no number,', {}, { ...last, seq: 0 }, true],
  [
    'somebody, for a device that knows no number,',
    { seq: 8, created_at: '2026-05-01T08:00:01Z' },
    { ...last, seq: 0 },
    false,
  ],
])('when %s has written since, an old deletion goes out: %s', async (_, newest, known, isTold) => {
  const device = new Device()
  device.answer = async () => reply(-1)
  const offline = device.signIn('ann')
  await offline.tell({ kind: 'chat', chatId: 'chat', last: known })
  offline.dispose()
  device.told.length = 0
  device.answer = async () => reply(0)
  Object.assign(device.newest, newest)
  await device.signIn('ann').run()
  expect(device.told).toEqual(isTold ? ['ann hide chat'] : [])
})

test('a conversation that went on while its deletion waited behind another one stays', async () => {
  const device = new Device()
  const lost = new Deferred()
  device.answer = () => lost.promise.then(() => reply(-1))
  const here = device.signIn('ann')
  void here.tell({ kind: 'message', chatId: 'other', messageId: 'm' })
  await vi.advanceTimersByTimeAsync(10)
  void here.tell({ kind: 'chat', chatId: 'chat', last })
  device.newest.seq = 8
  device.answer = async () => reply(0)
  lost.resolve()
  await vi.runAllTimersAsync()
  expect(device.told).toEqual(['ann delete other m', 'ann delete other m'])
})

test.each([
  [-1, 2],
  [429, 2],
  [503, 2],
  [403, 1],
])('what is gone from the screen is told until the server answers (%i)', async (code, times) => {
  const device = new Device()
  device.answer = async () => reply(device.told.length === 1 ? code : 0)
  const here = device.signIn('ann')
  const answers: number[] = []
  here.answers.add((answer) => answers.push(answer.reply.code))
  await here.tell({ kind: 'message', chatId: 'chat', messageId: 'm' })
  await vi.runAllTimersAsync()
  expect(device.told).toHaveLength(times)
  expect(answers).toEqual([times === 1 ? code : 0])
})

test('what the user has heard of as failed is not done later', async () => {
  const device = new Device()
  device.answer = async () => reply(-1)
  const here = device.signIn('ann')
  expect((await here.ask({ kind: 'history', chatId: 'chat', last })).code).toBe(-1)
  await vi.runAllTimersAsync()
  await device.signIn('ann').run()
  expect(device.told).toHaveLength(1)
})

test('nothing is deleted in the name of whoever signs in while the server is being told', async () => {
  const device = new Device()
  const lost = new Deferred()
  device.answer = () => lost.promise.then(() => reply(-1))
  const here = device.signIn('ann')
  for (const messageId of ['1', '2']) {
    void here.tell({ kind: 'message', chatId: 'chat', messageId })
    await vi.advanceTimersByTimeAsync(10)
  }
  here.dispose()
  lost.resolve()
  await vi.runAllTimersAsync()
  expect(device.told).toEqual(['ann delete chat 1'])
})
