import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Fields } from '@/core/utils/json'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { AnnouncementListResult } from '@/domain/chatService/models/AnnouncementListResult'
import { AnnouncementsNotifier } from './announcementsProvider'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

/** A server with so many announcements that takes 100 ms for each answer. */
function openPage(count: number) {
  const server = { count, isDown: false, pages: [] as number[] }
  const getAnnouncements = async (
    _: string,
    size: number,
    { page = 1 } = {},
  ): Promise<ApiResponse<AnnouncementListResult>> => {
    server.pages.push(page)
    const { isDown } = server
    const ids = Array.from({ length: server.count }, (_, index) => server.count - index)
    await new Promise((resolve) => setTimeout(resolve, 100))
    if (isDown) return { code: -1, message: '' }
    const list = ids
      .slice((page - 1) * size, page * size)
      .map((id) => ({ id, content: `News ${id}` }))
    const data = new AnnouncementListResult(new Fields({ list, total: ids.length }))
    return { code: 0, message: '', data }
  }
  const createAnnouncement = async () => {
    server.count++
    return { code: server.isDown ? -1 : 0, message: '' }
  }
  const chats = { getAnnouncements, createAnnouncement }
  const announcements = new AnnouncementsNotifier(chats, 'c')
  const answered = () => vi.advanceTimersByTimeAsync(1_000)
  return { announcements, server, answered }
}

test('pages follow each other to the last one, also after a failure', async () => {
  const { announcements, server, answered } = openPage(45)
  await answered()
  server.isDown = true
  void announcements.loadMore()
  await answered()
  expect(announcements.state).toMatchObject({ status: 'failed', hasMore: true })
  expect(announcements.state.items).toHaveLength(20)

  server.isDown = false
  for (let tries = 0; tries < 4; tries++) {
    void announcements.loadMore()
    await answered()
  }
  expect(announcements.state.items.map(({ id }) => id)).toEqual(
    Array.from({ length: 45 }, (_, index) => 45 - index),
  )
  expect(server.pages).toEqual([1, 2, 2, 3])
})

test('what is announced while the list is loaded shows in the end; a burst is loaded once', async () => {
  const { announcements, server, answered } = openPage(1)
  await vi.advanceTimersByTimeAsync(50)
  server.count = 2
  void announcements.refresh()
  await answered()
  expect(announcements.state.items).toHaveLength(2)

  server.count = 3
  for (let events = 0; events < 3; events++) announcements.refreshSoon()
  await answered()
  expect(announcements.state.items).toHaveLength(3)
  expect(server.pages).toHaveLength(3)
})

test('a new announcement shows as soon as the server answers again', async () => {
  const { announcements, server, answered } = openPage(21)
  await answered()
  server.count = 22
  server.isDown = true
  announcements.refreshSoon()
  await answered()
  expect(announcements.state).toMatchObject({ status: 'failed', items: { length: 20 } })
  server.isDown = false
  await vi.advanceTimersByTimeAsync(2_000)
  expect(announcements.state.items[0]?.id).toBe(22)
})

test('what was announced before the network went away is not announced again', async () => {
  const { announcements, server, answered } = openPage(1)
  await answered()
  server.isDown = true
  const first = announcements.announce('News 2')
  await answered()
  expect((await first).code).toBe(-1)
  server.isDown = false
  announcements.refreshSoon()
  await answered()
  const second = announcements.announce('News 2')
  await answered()
  expect((await second).code).toBe(0)
  expect(server.count).toBe(2)
})
