import { readdirSync, readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { address, openPhone } from './browser'
import { signIn } from './signIn'

const conversation = (page: Page, name: string) =>
  page.locator('[data-page=chats]').getByText(name, { exact: true })

test('two people write to each other', async () => {
  const [alice, bob] = await Promise.all([openPhone(), openPhone()])
  await Promise.all([signIn(alice, 'alice'), signIn(bob, 'bob')])
  await conversation(alice, 'Bob Miller').click()
  await conversation(bob, 'Alice Chen').click()

  const text = `Are you there? ${Date.now()}`
  await alice.getByRole('textbox', { name: '消息' }).fill(text)
  await alice.getByRole('button', { name: '发送' }).click()
  const arrived = bob.getByRole('log', { name: '消息' }).getByText(text)
  await arrived.waitFor()

  await bob.reload()
  await arrived.waitFor()
  await bob.goBack()
  await bob
    .locator('[data-page=chats]')
    .getByRole('button', { name: /^Alice Chen/ })
    .waitFor()
})

test('the sign-in page loads less than 150 KB of code', async () => {
  const page = await openPhone('/login')
  await page.getByRole('button', { name: '登录', exact: true }).waitFor()
  const loaded = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => name),
  )
  const scripts = loaded
    .filter((name) => name.endsWith('.js'))
    .map((name) => name.replace(address(), 'dist'))
  const size = scripts.reduce((sum, file) => sum + gzipSync(readFileSync(file)).length, 0)
  expect(readdirSync('dist/code').length).toBeGreaterThan(scripts.length)
  expect(size).toBeLessThan(150_000)
})
