import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import type { Container } from '@/core/container/Container'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { preferences } from '@/platform/preferences'
import { connectedContainer, showPage } from '@/testing/startClient'
import { standIn, type TestUser } from '../../../server/testing/standIn'
import { MePage } from './MePage'
import { SettingsPage } from './SettingsPage'

let ann: TestUser
let container: Container

beforeEach(async () => {
  ann = await standIn.newUser({ nickname: 'Ann' })
  container = await connectedContainer(ann)
  return () => standIn.reset()
})

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })

test('what the server switches off leaves the tab', async () => {
  showPage(container, <MePage />)
  await expect.element(button('我的钱包')).toBeVisible()
  const off = { show_wallet: false, show_membership: false, show_moment_mine: false }
  await standIn.changeSettings(off)
  const settings = container.read(systemSettingsServiceProvider)
  const isKnown = async () => !(await settings.getSettings({ forceRefresh: true })).showWallet
  await vi.waitUntil(isKnown)
  for (const name of ['我的钱包', '我的会员', '我的朋友圈']) {
    await expect.element(button(name)).not.toBeInTheDocument()
  }
  await expect.element(button('收藏')).toBeVisible()
})

test('a device count that could not be loaded does not read as one', async () => {
  await standIn.fault({ path: '/user/devices', times: 9, refuse: { code: 500 } })
  showPage(container, <SettingsPage />)
  await expect.element(button(/^设备 –/)).toBeVisible()
})

test('the language changes at once, and nobody is signed out without a question', async () => {
  onTestFinished(() => preferences.remove('app_language'))
  showPage(container, <SettingsPage />)
  await button(/^语言/).click()
  await button('English').click()
  await expect.element(page.getByRole('heading', { name: 'Settings' })).toBeVisible()
  await expect.element(button('Devices 1 device')).toBeVisible()
  await button('Logout').click()
  await button('Cancel').click()
  await button('Logout').click()
  expect(container.read(authServiceProvider).status).toBe('authenticated')
  await button('Sign out').click()
  await vi.waitFor(() => expect(container.read(authServiceProvider).status).toBe('unauthenticated'))
})
