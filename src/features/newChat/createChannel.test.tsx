import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
// What opens in the tests: the code must not be loaded while they run.
import '@/features/conversation/ChatDetailPage'
import './CreateChannelSheet'
import { floatingNavHiddenProvider } from '@/shared/navigation/floatingNavHiddenProvider'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../server/testing/standIn'
import { showCreateChannelSheet } from './showCreateChannelSheet'

test('a private channel is made once and opens; the tab bar makes room as long as the sheet is there', async () => {
  const ann = await standIn.newUser({ nickname: 'Ann' })
  const container = await signedInContainer(ann)
  const isNavHidden = () => container.read(floatingNavHiddenProvider)
  showPage(container, <p>Inbox</p>)

  void showCreateChannelSheet(container)
  await page.getByRole('button', { name: '取消' }).click()
  await expect.poll(isNavHidden).toBe(false)
  await expect.poll(() => rootNavigator.pages().length).toBe(1)

  void showCreateChannelSheet(container)
  const create = page.getByRole('button', { name: '创建' })
  await expect.poll(isNavHidden).toBe(true)
  await expect.element(create).toBeDisabled()
  await expect.element(page.getByRole('radio', { name: '公开频道' })).toBeChecked()
  await page.getByText('私密频道').click()
  await page.getByRole('textbox', { name: '频道名称' }).fill(' News ')
  await page.getByRole('textbox', { name: '频道描述（可选）' }).fill('   ')
  await create.dblClick()

  await expect.element(page.getByText('News', { exact: true })).toBeVisible()
  await expect.poll(() => rootNavigator.top?.location).toMatch(/^\/chat\/.*type=channel$/)
  await expect.poll(isNavHidden).toBe(false)
  const requests = await standIn.requests({ path: '/chat/create', user: ann })
  expect(requests.map(({ body }) => body)).toEqual([{ type: 3, name: 'News', is_public: false }])
})
