import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { Container } from '@/core/container/Container'
import { backgroundGradients } from '@/domain/appearance/ChatBackground'
import { chatAppearanceProvider } from '@/domain/appearance/chatAppearanceProvider'
import { preferences } from '@/platform/preferences'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn, type TestUser } from '../../../../server/testing/standIn'
import { ChatSettingsPage } from './ChatSettingsPage'

let ann: TestUser
let container: Container

beforeEach(async () => {
  ann = await standIn.newUser()
  container = await signedInContainer(ann)
  return () => standIn.reset()
})

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const everywhere = () => container.read(chatAppearanceProvider(undefined))
const hikers = () => container.read(chatAppearanceProvider({ account: ann.uuid, chat: 'hikers' }))

test('a group gets a look of its own, and gives it back', async () => {
  showPage(container, <ChatSettingsPage groupId="hikers" />)
  await button(/^聊天背景/).click()
  await button('聊天背景 6').click()
  await expect.element(button('聊天背景 6')).toHaveAttribute('aria-pressed', 'true')
  await button('完成').click()
  await button(/^气泡颜色/).click()
  await button('气泡颜色 13').click()
  await vi.waitFor(() => expect(hikers().bubbles.outgoing).toBe('#93c5fd'))
  expect(hikers().background.gradient).toEqual(backgroundGradients[5])
  expect(everywhere()).toMatchObject({ background: { isCustom: false }, fontSize: 14 })
  expect(everywhere().bubbles.outgoing).toBe('#8de0c7')

  await button('跟随默认').click()
  await expect.element(button(/^字体大小/)).toBeVisible()
  expect(hikers().bubbles).toEqual(everywhere().bubbles)
})

test('a size counts once it is confirmed', async () => {
  showPage(container, <ChatSettingsPage />)
  const enlarge = async () => {
    await button('字体大小 14').click()
    const slider = await page.getByRole('slider').findElement()
    ;(slider as HTMLElement).focus()
    await userEvent.keyboard('{ArrowRight}')
    await expect.element(page.getByText('16')).toBeVisible()
  }
  await enlarge()
  await button('返回').last().click()
  await expect.element(page.getByRole('slider')).not.toBeInTheDocument()
  await enlarge()
  await button('完成').click()
  await expect.element(button('字体大小 16')).toBeVisible()
  expect(everywhere().fontSize).toBe(16)
})

test('a colour that the device has no room for is not chosen', async () => {
  showPage(container, <ChatSettingsPage />)
  await button(/^聊天背景/).click()
  await button('纯色背景').click()
  vi.spyOn(preferences, 'set').mockRejectedValue(new Error('No room left'))
  await button('颜色 2').click()
  await expect.element(page.getByText('保存失败，请重试')).toBeVisible()
  expect(everywhere().background.isCustom).toBe(false)
  vi.restoreAllMocks()
  await button('颜色 2').click()
  await expect.element(button('颜色 2')).not.toBeInTheDocument()
  expect(everywhere().background.color).toBe('#cce5d6')
})
