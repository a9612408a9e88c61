import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiClient } from '@/domain/api/ApiClient'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { BulletinController } from './BulletinController'
import { BulletinMemory } from './BulletinMemory'

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'debug').mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** Answers the requests in turn. */
function open(...answers: FakeAnswer[]) {
  const { http, paths } = fakeHttp((_, count) => answers[count - 1] ?? {})
  const bulletins = new BulletinController(new ApiClient(http))
  return { bulletins, paths, ids: () => bulletins.state.items.map(({ id }) => id) }
}

async function done<T>(work: Promise<T>): Promise<T> {
  await vi.runAllTimersAsync()
  return work
}

const bulletin = (id: number) => ({ id, title: `No. ${id}`, content: 'Text' })
const page = (ids: number[], more: boolean, after = 0): FakeAnswer => ({
  body: { code: 0, data: { list: ids.map(bulletin), more, unread: 1 } },
  after,
})

test.each<[string, FakeAnswer, number[], boolean]>([
  ['reaches down to them', page([6, 5], true), [6, 5, 4, 3], false],
  ['does not', page([8, 7], true), [8, 7], true],
  ['is the last one', page([6, 5], false), [6, 5], false],
])('older pages and a new page that %s', async (_, fresh, expected, hasMore) => {
  const { bulletins, ids, paths } = open(page([5, 4], true), page([3], false), fresh)
  await done(bulletins.refresh())
  await done(bulletins.older())
  await done(bulletins.refresh())
  expect(ids()).toEqual(expected)
  expect(bulletins.state.hasMore).toBe(hasMore)
  expect(paths()[1]).toBe('/user-settings/bulletins?before=4')
})

test('a page for a list that is gone comes too late', async () => {
  const { bulletins, ids } = open(page([1], true), page([2], true, 900), page([9], true, 100))
  await done(bulletins.refresh())
  const older = bulletins.older()
  const latest = bulletins.refresh()
  await vi.runAllTimersAsync()
  expect([await older, await latest]).toEqual([true, true])
  expect(ids()).toEqual([9])
})

test.each<[string, unknown]>([
  ['a bulletin without a text', { list: [{ id: 2, title: 'x' }] }],
  ['a banner without a text', { banner: { enabled: true } }],
  ['no answer', undefined],
])('%s changes nothing', async (_, data) => {
  const { bulletins, ids } = open(page([1], false), { body: { code: 0, data } })
  await done(bulletins.refresh())
  expect(await done(bulletins.refresh())).toBe(false)
  expect(ids()).toEqual([1])
})

test('reads the banner, and only links that can be trusted', async () => {
  const banner = { enabled: true, text: ' Hello ', url: 'https://me@example.com' }
  const item = { ...bulletin(1), link: 'https://example.com/a', images: ['a.png', 5] }
  const { bulletins } = open({ body: { code: 0, data: { banner, list: [item] } } })
  await done(bulletins.refresh())
  expect(bulletins.state).toMatchObject({
    bannerText: 'Hello',
    bannerLink: undefined,
    items: [{ images: ['a.png'], link: new URL('https://example.com/a') }],
  })
})

test('opens with what it showed last, until the server has answered', async () => {
  const memory = new BulletinMemory('ann')
  const { http } = fakeHttp(() => page([7], false, 50))
  await done(new BulletinController(new ApiClient(http), memory).refresh())

  const offline = fakeHttp(() => ({ status: 503 }))
  const again = new BulletinController(new ApiClient(offline.http), memory)
  await done(again.refresh())
  expect(again.state.items.map(({ id }) => id)).toEqual([7])
})
