import { expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../../server/testing/standIn'
import { runConversationPinAction } from './runConversationPinAction'

test('a conversation that cannot be pinned stays where it is, and the user learns why', async () => {
  onTestFinished(() => standIn.reset())
  const ann = await standIn.newUser()
  const { ids } = await standIn.seedChats(ann, 1)
  const container = await signedInContainer(ann)
  showPage(container, <div />)
  const list = container.notifier(chatListProvider)
  await list.initialize()
  const pin = () => runConversationPinAction(() => list.togglePin(ids[0]!))

  await standIn.fault({ path: '/chat/*/pin', refuse: { code: 4091 } })
  const told = pin()
  await expect.element(page.getByText('已达会话置顶上限')).toBeVisible()
  await expect.element(page.getByRole('button', { name: '去开会员' })).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await told

  await standIn.fault({ path: '/chat/*/pin', refuse: { code: 500, message: 'No pins today' } })
  await pin()
  await expect.element(page.getByText('No pins today')).toBeVisible()
  expect(list.state.pinnedChats).toEqual([])
})
