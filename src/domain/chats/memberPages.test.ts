import { expect, test, vi } from 'vitest'
import { Fields } from '@/core/utils/json'
import { ChatMember } from '@/domain/chatService/models/ChatMember'
import { MEMBERS_PER_PAGE, MemberPagesNotifier } from './memberPagesProvider'

/** A group of so many people, whose server may be down. */
function openGroup(count: number) {
  const server = {
    isDown: false,
    people: Array.from({ length: count }, (_, index) => ({ user_id: `${index}`, nickname: '' })),
    pages: [] as number[],
  }
  const pageOf = (page: number) =>
    server.people
      .slice((page - 1) * MEMBERS_PER_PAGE, page * MEMBERS_PER_PAGE)
      .map((person) => new ChatMember(new Fields(person)))
  const pages = new MemberPagesNotifier(async (page) => {
    server.pages.push(page)
    return server.isDown ? { code: -1, message: '' } : { code: 0, message: '', data: pageOf(page) }
  })
  const change = () => pages.renew(pageOf(1))
  change()
  return { pages, server, change }
}

test('pages follow each other to the last one; one that failed comes again', async () => {
  const { pages, server } = openGroup(450)
  server.isDown = true
  await pages.loadMore()
  expect(pages.state).toMatchObject({ status: 'failed', hasMore: true })
  server.isDown = false
  // The end of the list is reached again before the page is there.
  await Promise.all([pages.loadMore(), pages.loadMore()])
  await pages.loadMore()
  await pages.loadMore()
  expect(server.pages).toEqual([2, 2, 3])
  expect(pages.state).toMatchObject({ status: 'ready', hasMore: false })
  expect(pages.state.members).toHaveLength(450)
})

test('a change keeps what is loaded, and shows on every page', async () => {
  const { pages, server, change } = openGroup(450)
  await pages.loadMore()
  await pages.loadMore()
  const [appointed] = server.people.splice(420, 1)
  server.people.unshift({ ...appointed!, nickname: 'Admin' })
  server.people.splice(300, 1)
  change()
  expect(pages.state.members.length).toBeGreaterThanOrEqual(449)
  expect(pages.state.members[0]?.nickname).toBe('Admin')
  await vi.waitFor(() =>
    expect(pages.state.members.map(({ userId }) => userId)).toEqual(
      server.people.map((person) => person.user_id),
    ),
  )
  expect(pages.state.members[0]?.nickname).toBe('Admin')
})
