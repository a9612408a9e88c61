import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createClientContainer } from '@/app/createClientContainer'
import type { Container } from '@/core/container/Container'
import { TokenStorage } from '@/domain/api/credentials/TokenStorage'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { showClient } from '@/testing/showClient'
import { standIn } from '../../../../server/testing/standIn'
// What opens in the tests: the code must not be loaded while they run.
import './RegisterPage'
import { registerProvider } from './registerProvider'

const KEYBOARD = 260
const field = (label: string | RegExp) => page.getByRole('textbox', { name: label })
const register = page.getByRole('button', { name: '注册', exact: true })

let container: Container

beforeEach(async () => {
  await TokenStorage.clear()
  container = createClientContainer()
  onTestFinished(() => container.dispose())
  await vi.waitUntil(() => container.read(authServiceProvider).status === 'unauthenticated')
  await showClient(container, '/register')
})

test('the focus goes from field to field, and back to what needs another look', async () => {
  await field(/3–20位/).fill('安ann!')
  await expect.element(field(/3–20位/)).toHaveValue('ann')
  await userEvent.keyboard('{Enter}Ann{Enter}secret{Enter}secre{Enter}')
  await expect.element(field('请输入昵称')).toHaveValue('Ann')
  await expect.element(field('确认密码')).toHaveValue('secre')
  await expect.element(field('确认密码')).toHaveFocus()
  await vi.waitUntil(() => container.read(registerProvider).availability.status === 'free')
  await register.click()
  await expect.element(page.getByText('两次输入的密码不一致')).toBeVisible()
  await expect.element(field('确认密码')).toHaveFocus()
})

test('the heading has the focus first, and the button still has it when the server refuses', async () => {
  await expect.element(page.getByRole('heading', { name: '注册账号' })).toHaveFocus()
  const account = { username: 'ann', nickname: 'Ann', password: 'secret', confirmation: 'secret' }
  container.notifier(registerProvider).edit({ ...account, agreed: true })
  await standIn.fault({ path: '/auth/register', refuse: { code: 500, message: 'Closed today' } })
  await register.click()
  await expect.element(page.getByText('Closed today')).toBeVisible()
  await expect.element(register).toHaveFocus()
})

test('on a small phone the keyboard covers neither the field in use nor the button', async () => {
  await page.viewport(320, 568)
  onTestFinished(() => page.viewport(390, 844))
  const { style } = document.documentElement
  onTestFinished(() => void style.removeProperty('--keyboard'))
  await field('设置登录密码').fill('secret')
  await field('确认密码').click()
  style.setProperty('--keyboard', `${KEYBOARD}px`)
  const bottomOf = (element: Element) => element.getBoundingClientRect().bottom
  await vi.waitFor(() => {
    const button = register.element().getBoundingClientRect()
    expect(button.bottom).toBeLessThanOrEqual(568 - KEYBOARD)
    expect(bottomOf(field('确认密码').element())).toBeLessThanOrEqual(button.top)
  })
})
