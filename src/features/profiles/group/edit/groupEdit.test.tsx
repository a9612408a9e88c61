import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn, type TestUser } from '../../../../../server/testing/standIn'
import { GroupEditPage } from './GroupEditPage'

let ann: TestUser
let ben: TestUser
let group: string

beforeEach(async () => {
  ann = await standIn.newUser({ nickname: 'Ann' })
  ben = await standIn.newUser({ nickname: 'Ben' })
  group = await standIn.openChat({ members: [ann, ben], type: 'group', name: 'Hikers' })
  return () => standIn.reset()
})

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toggle = (name: string) => page.getByRole('switch', { name })
const open = async (user: TestUser) => {
  const container = await signedInContainer(user)
  await container.notifier(chatListProvider).initialize()
  showPage(container, <GroupEditPage chatId={group} />)
  return container
}
const sent = async () => {
  const requests = await standIn.requests({ path: `/chat/${group}`, method: 'PUT' })
  return requests.map(({ body }) => body)
}

test('only what was changed is sent, once its public id is one', async () => {
  const container = await open(ann)
  const name = page.getByRole('textbox', { name: '群名称' })
  await expect.element(name).toHaveValue('Hikers')
  await expect.element(button('完成')).not.toBeInTheDocument()
  const id = page.getByRole('textbox', { name: '设置群组号' })
  await id.fill('9-hi')
  await expect.element(id).toHaveValue('9hi')
  await button('完成').click()
  expect(await sent()).toEqual([])

  const handle = `hikers_${Date.now()}`
  await id.fill(handle)
  await name.fill(' Climbers ')
  await button('完成').click()
  await expect.element(page.getByText('已保存')).toBeVisible()
  expect(await sent()).toEqual([{ name: 'Climbers', username: handle }])
  await vi.waitFor(() =>
    expect(container.notifier(chatListProvider).findChatById(group)?.name).toBe('Climbers'),
  )
})

test('a rule holds when the server confirms it, and only then', async () => {
  await open(ann)
  await toggle('全员禁言').click()
  await vi.waitFor(async () => expect(await sent()).toEqual([{ can_send_message: false }]))
  await expect.element(toggle('全员禁言')).toBeEnabled()
  await expect.element(toggle('全员禁言')).toBeChecked()

  await standIn.fault({ path: `/chat/${group}`, method: 'PUT', answer: { can_send_media: true } })
  await toggle('发送媒体').click()
  await expect.element(page.getByText('未能确认设置，请重新打开群管理核对')).toBeVisible()
  await expect.element(toggle('发送媒体')).toBeChecked()
})

test('what others change shows at once, and leaves alone what is being written', async () => {
  await standIn.as(ann).put(`/chat/${group}/members/${ben.uuid}/role`, { role: 1 })
  await open(ben)
  const name = page.getByRole('textbox', { name: '群名称' })
  await name.fill('Climbers')
  await expect.element(toggle('全员禁言')).not.toBeChecked()
  await standIn.as(ann).put(`/chat/${group}`, { can_send_message: false, description: 'On foot' })
  await expect.element(toggle('全员禁言')).toBeChecked()
  await expect.element(page.getByRole('textbox', { name: '简介' })).toHaveValue('On foot')
  await expect.element(name).toHaveValue('Climbers')
  await standIn.as(ann).post(`/chat/${group}/transfer-owner`, { user_id: ben.uuid })
  await expect.element(button('设置管理员')).toBeVisible()
})

test('admins change less than the owner, and members nothing', async () => {
  await standIn.as(ann).put(`/chat/${group}`, { description: 'On foot.\n' })
  await open(ben)
  await expect.element(button('无管理权限，点击刷新')).toBeVisible()
  await standIn.as(ann).put(`/chat/${group}/members/${ben.uuid}/role`, { role: 1 })
  await expect.element(toggle('加入需要审批')).toBeDisabled()
  await expect.element(toggle('全员禁言')).toBeEnabled()
  await expect.element(button('完成')).not.toBeInTheDocument()
  await expect.element(toggle('显示在线人数')).not.toBeInTheDocument()
  await expect.element(button('设置管理员')).not.toBeInTheDocument()

  await standIn.as(ann).delete(`/chat/${group}`)
  await expect.element(page.getByText('会话不存在')).toBeVisible()
})
