import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../../server/testing/standIn'
import { PersonalizationPage } from './PersonalizationPage'

test('the chosen colours are the user’s once the server has taken them', async () => {
  const user = await standIn.newUser()
  await standIn.as(user).put('/user/me', { nickname_color: 'bg:9,name:4' })
  const container = await signedInContainer(user)
  showPage(container, <PersonalizationPage />)
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await expect.element(button('资料页背景 8')).toHaveAttribute('aria-pressed', 'true')

  await button('昵称颜色 12').click()
  await standIn.fault({ path: '/user/me', refuse: { code: 500 } })
  await button('保存').click()
  await expect.element(page.getByText('保存失败，请重试')).toBeVisible()
  await button('保存').click()
  const stored = () => container.read(authServiceProvider).user?.nicknameColor
  await vi.waitFor(() => expect(stored()).toBe('bg:7,name:11'))
})
