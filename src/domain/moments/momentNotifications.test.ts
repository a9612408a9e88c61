import { expect, onTestFinished, test, vi } from 'vitest'
import { Fields } from '@/core/utils/json'
import { ApiClient } from '@/domain/api/ApiClient'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { MomentNotifications } from './MomentNotifications'

const ok = (list: unknown): FakeAnswer => ({ body: { code: 0, data: { list } } })
const comment = (id: number, day: number) => ({
  id,
  type: 'received_comment',
  created_at: `2024-05-0${day}T10:00:00Z`,
})
const like = (id: number, day: number) => ({ ...comment(id, day), type: 'like' })

function open(answers: { comments: () => FakeAnswer; likes: () => FakeAnswer }) {
  const { http } = fakeHttp(({ url }) =>
    url.includes('received-likes') ? answers.likes() : answers.comments(),
  )
  const kept = new Map<string, number>()
  const store = {
    number: async (key: string) => kept.get(key),
    set: vi.fn(async (key: string, value: unknown) => void kept.set(key, Number(value))),
  }
  const hear = new Map<unknown, () => void>()
  const socket = {
    on(types: unknown, handle: (event: Fields) => void) {
      hear.set(types, () => handle(new Fields({})))
      return () => {}
    },
  }
  const parts = { api: new ApiClient(http), socket, store, account: 'ann' }
  return { store, hear, notifications: new MomentNotifications(parts) }
}
const shown = ({ state }: MomentNotifications) => state.items.map(({ type, id }) => `${type} ${id}`)
const settled = (notifications: MomentNotifications) =>
  vi.waitUntil(() => notifications.state.status !== 'loading')

test('likes and comments stand in one list, until they are read and cleared away', async () => {
  let likes = [like(4, 2), like(3, 1)]
  const { store, notifications } = open({
    comments: () => ok([comment(9, 3), 'odd', comment(2, 1)]),
    likes: () => ok(likes),
  })
  await settled(notifications)
  expect(shown(notifications)).toEqual([
    'received_comment 9',
    'like 4',
    'received_comment 2',
    'like 3',
  ])
  expect(notifications.state.unreadCount).toBe(4)

  await notifications.markRead()
  likes = [like(5, 4), ...likes]
  await notifications.load()
  expect(notifications.state.unreadCount).toBe(1)

  expect(await notifications.clear()).toBe(true)
  likes = [like(6, 4), ...likes]
  await notifications.load()
  expect(shown(notifications)).toEqual(['like 6'])

  store.set.mockRejectedValue(new Error('No room'))
  expect(await notifications.clear()).toBe(false)
  expect(shown(notifications)).toEqual(['like 6'])
})

test('a list that cannot be loaded leaves what was there, and comes with the connection', async () => {
  let fails = false
  const { hear, notifications } = open({
    comments: () => ok([comment(1, 1)]),
    likes: () => (fails ? { status: 500, body: { code: 500 } } : ok([like(1, 2)])),
  })
  await settled(notifications)
  fails = true
  await notifications.load()
  expect(notifications.state).toMatchObject({ status: 'failed', unreadCount: 2 })
  expect(shown(notifications)).toHaveLength(2)
  fails = false
  hear.get('connected')?.()
  await settled(notifications)
  expect(notifications.state.status).toBe('ready')
})

test('a list that a busy server did not give is asked for again', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let fails = true
  const { notifications } = open({
    comments: () => ok([comment(1, 1)]),
    likes: () => (fails ? { status: 500, body: { code: 500 } } : ok([])),
  })
  await vi.advanceTimersByTimeAsync(1_000)
  expect(notifications.state.status).toBe('failed')
  fails = false
  await vi.advanceTimersByTimeAsync(4_000)
  expect(notifications.state).toMatchObject({ status: 'ready', unreadCount: 1 })
})
