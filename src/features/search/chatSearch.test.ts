import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { delay } from '@/core/utils/delay'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { SearchMessageResult } from '@/domain/chatService/models/SearchMessageResult'
import { ChatSearchNotifier } from './chatSearchProvider'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const found = (id: string): ApiResponse<SearchMessageResult> => ({
  code: 0,
  message: '',
  data: SearchMessageResult.fromJson({ list: [{ id }] }),
})

/** Finds a message whose id is the keyword; short keywords take longer. */
function openSearch(answer = found) {
  const searchMessages = vi.fn(async (_: string, keyword: string) => {
    await delay(1_000 - keyword.length * 100)
    return answer(keyword)
  })
  const search = new ChatSearchNotifier({ searchMessages }, 'chat')
  return { search, searchMessages, ids: () => search.state.results.map(({ id }) => id) }
}

test('only the last text is asked for, and only its answer counts', async () => {
  const { search, searchMessages, ids } = openSearch()
  void search.search('k')
  void search.search('ke')
  await vi.advanceTimersByTimeAsync(400)
  void search.search('keys ')
  await vi.advanceTimersByTimeAsync(2_000)
  expect(searchMessages.mock.calls.map(([, keyword]) => keyword)).toEqual(['ke', 'keys'])
  expect(ids()).toEqual(['keys'])
})

test('what was found stays until there is something newer', async () => {
  const { search, ids } = openSearch()
  void search.search('key')
  await vi.advanceTimersByTimeAsync(1_000)
  void search.search('keys')
  expect(ids()).toEqual(['key'])
  await vi.advanceTimersByTimeAsync(1_000)
  expect(ids()).toEqual(['keys'])
})

test('an emptied field waits for nothing', async () => {
  const { search, ids } = openSearch()
  void search.search('keys')
  await vi.advanceTimersByTimeAsync(400)
  void search.search('')
  expect(search.state.status).toBe('idle')
  await vi.advanceTimersByTimeAsync(2_000)
  expect(ids()).toEqual([])
})

test('a failure is told, not taken for an empty result', async () => {
  const { search } = openSearch(() => ({ code: 403, message: '您不是该会话成员' }))
  void search.search('keys')
  await vi.advanceTimersByTimeAsync(2_000)
  expect(search.state).toMatchObject({
    status: 'failed',
    reason: '您不是该会话成员',
    results: [],
  })
})
