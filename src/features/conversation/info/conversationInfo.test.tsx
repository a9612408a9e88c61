import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import type { Container } from '@/core/container/Container'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import type { ChatType } from '@/domain/kinds/ChatType'
import { appRouterProvider } from '@/shared/router/appRouterProvider'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn, type TestUser } from '../../../../server/testing/standIn'
import { ChatDetailPage } from '../ChatDetailPage'

let ann: TestUser
let ben: TestUser

beforeEach(async () => {
  ann = await standIn.newUser({ nickname: 'Ann' })
  ben = await standIn.newUser({ nickname: 'Ben' })
  return () => standIn.reset()
})

const openInfo = () => page.getByRole('banner').getByRole('button', { name: '更多' }).click()
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const at = (container: Container) => container.notifier(appRouterProvider).location
const rowOf = (container: Container, chatId: string) =>
  container.notifier(chatListProvider).findChatById(chatId)

/** Ann in this conversation, which her inbox knows. */
async function openChat(chatId: string, type: ChatType, name: string): Promise<Container> {
  const container = await signedInContainer(ann)
  await container.notifier(chatListProvider).initialize()
  showPage(container, <ChatDetailPage chatId={chatId} name={name} chatType={type} />)
  return container
}

test('a remark renames the person everywhere, and an emptied one gives the name back', async () => {
  await standIn.befriend(ann, ben)
  const chat = await standIn.openChat({ members: [ann, ben] })
  const container = await openChat(chat, 'private', 'Ben')
  const expectName = (name: string) =>
    vi.waitFor(() => expect(rowOf(container, chat)?.name).toBe(name))

  await openInfo()
  await button(/^备注/).click()
  await page.getByRole('textbox').fill('Ben from work')
  await button('保存').click()
  await expect.element(button('Ben from work')).toBeVisible()
  await expectName('Ben from work')

  await button(/^备注/).click()
  await page.getByRole('textbox').fill('')
  await button('保存').click()
  await expect.element(button('Ben')).toBeVisible()
  await expectName('Ben')

  await button(/^备注/).click()
  await page.getByRole('textbox').fill('Nobody')
  await standIn.fault({ path: `/contact/${ben.uuid}/remark`, refuse: { code: 500, message: '' } })
  await button('保存').click()
  await expect.element(page.getByText('备注保存失败')).toBeVisible()
  await expectName('Ben')
})

test('a conversation is pinned and muted, and the profile of its person opens', async () => {
  const chat = await standIn.openChat({ members: [ann, ben] })
  const container = await openChat(chat, 'private', 'Ben')
  await openInfo()
  await expect.element(button(/^备注/)).not.toBeInTheDocument()
  await page.getByRole('switch', { name: '会话置顶' }).click()
  await page.getByRole('switch', { name: '消息免打扰' }).click()
  await vi.waitFor(() =>
    expect(rowOf(container, chat)).toMatchObject({ isPinned: true, isMuted: true }),
  )

  await button('Ben').click()
  await vi.waitFor(() => expect(at(container)).toMatch(`/user/${ben.uuid}?`))
})

test('the conversation with oneself can be emptied, once that was confirmed', async () => {
  const { chat_id } = await standIn.as(ann).post<{ chat_id: string }>('/chat/self')
  await standIn.as(ann).say(chat_id, 'Milk, bread')
  await openChat(chat_id, 'private', 'Ann')
  const note = page.getByRole('log').getByText('Milk, bread')
  const clear = async (answer: string) => {
    // The page of the last time may still be on its way out.
    await expect.element(button('清空聊天记录')).not.toBeInTheDocument()
    await openInfo()
    await expect.element(button('投诉')).not.toBeInTheDocument()
    await button('清空聊天记录').click()
    await page.getByRole('dialog').getByRole('button', { name: answer }).click()
  }

  await clear('取消')
  await expect.element(note).toBeVisible()
  await standIn.fault({ path: `/chat/${chat_id}/clear`, refuse: { code: 500, message: ' ' } })
  await clear('清空')
  await expect.element(page.getByText('清空失败')).toBeVisible()
  await expect.element(note).toBeVisible()
  await clear('清空')
  await expect.element(page.getByText('聊天记录已清空')).toBeVisible()
  await expect.element(note).not.toBeInTheDocument()
})

test('a channel is left after one more question', async () => {
  const channel = await standIn.openChat({ members: [ben, ann], type: 'channel', name: 'News' })
  const container = await openChat(channel, 'channel', 'News')
  await openInfo()
  await expect.element(button('收藏')).toBeVisible()
  await expect.element(button('管理频道')).not.toBeInTheDocument()
  await button('取消订阅').click()
  await expect.element(page.getByText('取消订阅「News」？')).toBeVisible()
  await button('取消订阅').click()
  await vi.waitFor(() => expect(at(container)).toBe('/home'))
  expect(rowOf(container, channel)).toBeUndefined()
})

test('whoever owns a channel is not offered to leave it', async () => {
  const channel = await standIn.openChat({ members: [ann], type: 'channel', name: 'News' })
  await openChat(channel, 'channel', 'News')
  await openInfo()
  await expect.element(button('管理频道')).toBeVisible()
  await expect.element(button('取消订阅')).not.toBeInTheDocument()
})
