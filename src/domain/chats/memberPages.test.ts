import { expect, test } from 'vitest'
import { Fields } from '@/core/utils/json'
import { ChatMember } from '@/domain/chatService/models/ChatMember'
import { MEMBERS_PER_PAGE, MemberPagesNotifier } from './memberPagesProvider'

const member = (number: number, nickname = '') =>
  new ChatMember(new Fields({ user_id: `${number}`, nickname }))

/** A group of so many people, whose server may be down. */
function openGroup(count: number) {
  const server = { isDown: false, pages: [] as number[] }
  const pageOf = (page: number) => {
    const first = (page - 1) * MEMBERS_PER_PAGE
    const size = Math.max(0, Math.min(MEMBERS_PER_PAGE, count - first))
    return Array.from({ length: size }, (_, index) => member(first + index))
  }
  const pages = new MemberPagesNotifier(pageOf(1), async (page) => {
    server.pages.push(page)
    return server.isDown ? { code: -1, message: '' } : { code: 0, message: '', data: pageOf(page) }
  })
  return { pages, server }
}

test('pages follow each other to the last one; one that failed comes again', async () => {
  const { pages, server } = openGroup(450)
  server.isDown = true
  expect(await pages.loadMore()).toBe(false)
  server.isDown = false
  // The second tap comes before the answer to the first.
  await Promise.all([pages.loadMore(), pages.loadMore()])
  await pages.loadMore()
  await pages.loadMore()
  expect(server.pages).toEqual([2, 2, 3])
  expect(pages.state).toMatchObject({ isComplete: true, isLoading: false })
  expect(pages.state.members).toHaveLength(450)
})

test('whoever moves to the next page meanwhile is listed once, as they are now', async () => {
  const first = Array.from({ length: MEMBERS_PER_PAGE }, (_, index) => member(index))
  const load = async () => ({ code: 0, message: '', data: [member(5, 'New'), member(900)] })
  const pages = new MemberPagesNotifier(first, load)
  await pages.loadMore()
  expect(pages.state.members).toHaveLength(MEMBERS_PER_PAGE + 1)
  expect(pages.state.members[5]?.nickname).toBe('New')
})
