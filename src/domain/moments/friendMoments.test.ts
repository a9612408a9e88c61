import { expect, test } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { ApiClient } from '@/domain/api/ApiClient'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { friendMomentsProvider } from './friendMomentsProvider'
import { friendTimelineProvider } from './friendTimelineProvider'
import { momentProvider } from './momentProvider'

const ben = { author: '7', viewer: 'ann' }

/** Ann's client; the server answers with this data. */
function openClient(data: (url: URL) => unknown, account = 'ann') {
  const answer = ({ url }: { url: string }): FakeAnswer => ({
    body: { code: 0, data: data(new URL(url, 'http://server')) },
  })
  const server = fakeHttp(answer)
  const container = createContainer([
    override(apiClientProvider, new ApiClient(server.http)),
    override(accountProvider, account),
  ])
  return { ...server, container }
}

const momentOf = (id: number, given: object = {}) => ({
  id,
  user_id: 7,
  visibility: 1,
  status: 1,
  content: `Moment ${id}`,
  ...given,
})
const momentsFrom = (first: number, count: number) =>
  Array.from({ length: count }, (_, index) => momentOf(first + index))

test('only what the friend shows to contacts or everybody is taken from the list', async () => {
  const list = [
    momentOf(1),
    momentOf(2, { visibility: 2 }),
    momentOf(3, { visibility: 3 }),
    momentOf(4, { status: 0 }),
    momentOf(5, { user_id: 8 }),
    momentOf(6, { content: 12 }),
    'none',
  ]
  const { container } = openClient(() => ({ list }))
  const { items, hasMore } = await container.notifier(friendMomentsProvider({ ...ben, page: 1 }))
    .future
  expect(items.map(({ id }) => id)).toEqual(['1', '2'])
  expect(hasMore).toBe(false)
})

test.each([
  { count: 20, total: undefined, page: 1, hasMore: true },
  { count: 20, total: 21, page: 1, hasMore: true },
  { count: 20, total: 20, page: 1, hasMore: false },
  { count: 20, total: 40, page: 2, hasMore: false },
  { count: 19, total: 90, page: 1, hasMore: false },
])('$count moments on page $page of $total in all: more is $hasMore', async (given) => {
  const { count, total, page, hasMore } = given
  const { container } = openClient(() => ({ list: momentsFrom(1, count), total }))
  const loaded = await container.notifier(friendMomentsProvider({ ...ben, page })).future
  expect(loaded.hasMore).toBe(hasMore)
})

test.each([
  ['a uuid', { ...ben, author: '0a1b' }],
  ['a number with a leading zero', { ...ben, author: '07' }],
  ['what another account asked', { ...ben, viewer: 'cat' }],
])('nothing is requested for %s', async (_, friend) => {
  const { container, requests } = openClient(() => ({ list: momentsFrom(1, 1) }))
  const { items } = await container.notifier(friendMomentsProvider({ ...friend, page: 1 })).future
  expect([items, requests]).toEqual([[], []])
})

test('a moment on two pages is listed once, and a broken page can be told', async () => {
  const pages: Record<string, unknown> = { 1: momentsFrom(1, 20), 2: momentsFrom(20, 20) }
  const { container } = openClient(({ searchParams }) => ({
    list: pages[searchParams.get('page')!],
  }))
  const timeline = friendTimelineProvider({ ...ben, pages: 3 })
  container.listen(timeline, () => {})
  for (const page of [1, 2, 3]) {
    await container.notifier(friendMomentsProvider({ ...ben, page })).future.catch(() => {})
  }
  const { moments, end, endPage } = container.read(timeline)
  expect([moments.length, new Set(moments).size]).toEqual([39, 39])
  expect([end, endPage]).toEqual(['failed', 3])
})

test('a moment that the user has hidden leaves the timeline at once', async () => {
  const { container } = openClient(() => ({ list: momentsFrom(1, 3) }))
  const timeline = friendTimelineProvider({ ...ben, pages: 1 })
  container.listen(timeline, () => {})
  await container.notifier(friendMomentsProvider({ ...ben, page: 1 })).future
  await container.notifier(momentProvider).blockMoment('2')
  expect(container.read(timeline).moments.map(({ id }) => id)).toEqual(['1', '3'])
})
