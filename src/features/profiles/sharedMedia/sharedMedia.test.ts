import { expect, test } from 'vitest'
import { ChatMediaResult } from '@/domain/chatService/models/ChatMediaResult'
import { SharedMediaNotifier } from './sharedMediaProvider'

const PAGE_SIZE = 20

/** A conversation with so many voice notes, newest first. */
function openList(count: number, total = count) {
  const ids = Array.from({ length: count }, (_, index) => count - index)
  const asked: number[] = []
  const server = { ids, asked, isDown: false }
  const getChatMedia = async (_chat: string, _kind: string, page: number) => {
    asked.push(page)
    if (server.isDown) return { code: -1, message: '' }
    const rows = server.ids.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE)
    const list = rows.map((id) => ({ id, type: 4, content: {} }))
    return { code: 0, message: '', data: ChatMediaResult.fromJson({ list, total }) }
  }
  const list = new SharedMediaNotifier({ getChatMedia }, { chatId: 'chat', kind: 'voice' })
  return { server, list }
}

const settled = () => new Promise((resolve) => setTimeout(resolve))

test('pages follow one another until all are there, also when something new comes in', async () => {
  const { server, list } = openList(45)
  await settled()
  server.ids.unshift(46)
  await list.loadMore()
  await list.loadMore()
  await list.loadMore()
  expect(server.asked).toEqual([1, 2, 3])
  expect(list.state.items).toHaveLength(45)
  expect(list.state.hasMore).toBe(false)
})

test('a page that failed is asked for again, and nothing is lost', async () => {
  const { server, list } = openList(30)
  await settled()
  server.isDown = true
  await list.loadMore()
  expect(list.state).toMatchObject({ status: 'failed', hasMore: true })
  server.isDown = false
  await list.loadMore()
  expect([list.state.status, list.state.items.length]).toEqual(['ready', 30])
})

test('an empty page is the end, whatever the server counts', async () => {
  const { list } = openList(20, 99)
  await settled()
  await list.loadMore()
  expect(list.state.hasMore).toBe(false)
})
