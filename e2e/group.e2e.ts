import type { Page } from 'playwright'
import { test } from 'vitest'
import { standInAt } from '../server/testing/standIn'
import { address } from './browser'
import { newPerson } from './newPerson'

async function say(page: Page, text: string): Promise<void> {
  await page.getByRole('textbox', { name: '消息' }).fill(text)
  await page.getByRole('button', { name: '发送' }).tap()
}

const said = (page: Page, text: string) =>
  page.getByRole('log', { name: '消息' }).getByText(text).waitFor()

test('a group made on one phone appears on another; both write in it, and a third person joins', async () => {
  const [{ phone: alice, user }, { phone: bob, user: friend }, { phone: carol }] =
    await Promise.all([newPerson('Alice'), newPerson('Bob'), newPerson('Carol')])
  await standInAt(address()).befriend(user, friend)
  const name = `Ridge walk ${Date.now()}`

  await alice.getByRole('button', { name: '更多' }).tap()
  await alice.getByText('创建群聊').tap()
  await alice.getByRole('checkbox', { name: 'Bob' }).tap()
  await alice.getByRole('button', { name: '确认' }).tap()
  await alice.getByRole('textbox', { name: '群组名称' }).fill(name)
  await alice.getByRole('button', { name: '创建', exact: true }).tap()
  await say(alice, 'Saturday at eight?')

  await bob.getByRole('button', { name }).tap()
  await said(bob, 'Saturday at eight?')
  await say(bob, 'I bring the bread.')
  await said(alice, 'I bring the bread.')

  // As from an invitation: the address of the group.
  const { pathname, search } = new URL(alice.url())
  await carol.goto(new URL(pathname + search, carol.url()).href)
  await carol.getByRole('button', { name: '加入群组' }).tap()
  await say(carol, 'Wait for me!')
  await said(alice, 'Wait for me!')
  await said(bob, 'Wait for me!')

  await alice.goBack()
  await alice.locator('[data-page=chats]').getByRole('button', { name }).waitFor()
})
