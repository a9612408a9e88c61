import { afterEach, expect, test, vi } from 'vitest'
import { delay } from '@/core/utils/delay'
import { Fields } from '@/core/utils/json'
import { ChatMember } from '@/domain/chatService/models/ChatMember'
import { Dice } from '@/testing/Dice'
import { MEMBERS_PER_PAGE, MemberPagesNotifier } from './memberPagesProvider'

afterEach(() => vi.useRealTimers())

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

test('a change keeps what is loaded, and shows on every page that is looked at', async () => {
  const { pages, server, change } = openGroup(450)
  await pages.loadMore()
  await pages.loadMore()
  const [appointed] = server.people.splice(420, 1)
  server.people.unshift({ ...appointed!, nickname: 'Admin' })
  server.people.splice(300, 1)
  change()
  expect(pages.state.members.length).toBeGreaterThanOrEqual(449)
  expect(pages.state.members[0]?.nickname).toBe('Admin')
  expect(server.pages).toEqual([2, 3])
  pages.look(pages.state.members)
  await vi.waitFor(() =>
    expect(pages.state.members.map(({ userId }) => userId)).toEqual(
      server.people.map((person) => person.user_id),
    ),
  )
  expect(pages.state.members[0]?.nickname).toBe('Admin')
})

test('whoever joins a group whose last page was full comes at its end', async () => {
  const { pages, server, change } = openGroup(2 * MEMBERS_PER_PAGE)
  await pages.loadMore()
  await pages.loadMore()
  expect(pages.state.hasMore).toBe(false)
  server.people.push({ user_id: 'new', nickname: '' })
  change()
  await pages.loadMore()
  expect(pages.state.members.at(-1)?.userId).toBe('new')
})

test.each(Array.from({ length: 30 }, (_, seed) => seed))(
  'whoever comes and goes while pages load, in the end the list is the group (%i)',
  async (seed) => {
    vi.useFakeTimers()
    const dice = new Dice(seed)
    const people = Array.from({ length: 900 }, (_, index) => `${index}`)
    const ask = async (page: number) => {
      await delay(dice.upTo(200))
      const ids = people.slice((page - 1) * MEMBERS_PER_PAGE, page * MEMBERS_PER_PAGE)
      const data = ids.map((user_id) => new ChatMember(new Fields({ user_id })))
      await delay(dice.upTo(200))
      return { code: 0, message: '', data }
    }
    const pages = new MemberPagesNotifier(ask)
    let changes = 0
    const hear = async () => {
      const change = ++changes
      const { data } = await ask(1)
      if (change === changes) pages.renew(data)
    }
    void hear()
    for (let step = 0; step < 30; step++) {
      await vi.advanceTimersByTimeAsync(dice.upTo(300))
      void pages.loadMore()
      if (dice.chance(0.7)) continue
      if (dice.chance(0.5)) people.push(`new ${step}`)
      else people.splice(dice.upTo(people.length), 1)
      void hear()
    }
    for (let page = 0; page < 9; page++) {
      await vi.advanceTimersByTimeAsync(10_000)
      void pages.loadMore()
      pages.look(pages.state.members)
    }
    expect(pages.state.members.map(({ userId }) => userId)).toEqual(people)
  },
)
