import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../server/testing/standIn'
import { UserProfileCard } from './UserProfileCard'

const button = (name: string) => page.getByRole('button', { name, exact: true })

test('an emoji is picked to stand beside the name, and taken away again', async () => {
  const ann = await standIn.newUser()
  const container = await signedInContainer(ann)
  showPage(container, <UserProfileCard />)
  const status = () => container.read(authServiceProvider).user?.emojiAvatar ?? ''
  const pick = async (name: string) => {
    await button('设置表情状态').click()
    await page.getByRole('dialog').getByRole('button', { name, exact: true }).first().click()
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  }
  await pick('😍')
  await vi.waitFor(() => expect(status()).toBe('😍'))
  const place = button('设置表情状态').element()
  await vi.waitFor(() => expect(place.querySelectorAll('canvas')).toHaveLength(1))

  await standIn.fault({ path: '/user/me', method: 'PUT', refuse: { code: 500 } })
  await pick('清除')
  await expect.element(page.getByText('保存失败')).toBeVisible()
  expect(status()).toBe('😍')
  await pick('清除')
  await vi.waitFor(() => expect(status()).toBe(''))
})
