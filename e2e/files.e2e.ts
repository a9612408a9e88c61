import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { standInAt } from '../server/testing/standIn'
import { address } from './browser'
import { newPerson } from './newPerson'

async function send(page: Page, name: string, content: string): Promise<void> {
  await page.getByRole('button', { name: '更多' }).last().tap()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '文件', exact: true }).tap()
  const file = { name, mimeType: 'application/octet-stream', buffer: Buffer.from(content) }
  await (await chooser).setFiles([file])
}

/** The first tap fetches the file. */
async function open(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: new RegExp(`${name}.*下载`) }).tap()
  await page.getByRole('button', { name: new RegExp(`${name}.*打开`) }).tap()
}

test('a file is opened or saved on the other side, also when the page was loaded anew meanwhile', async () => {
  const [{ phone: alice, user }, { phone: bob, user: friend }] = await Promise.all([
    newPerson('Alice'),
    newPerson('Bob'),
  ])
  const standIn = standInAt(address())
  await standIn.as(user).say(await standIn.openChat({ members: [user, friend] }), 'Hello')
  await alice.getByRole('button', { name: 'Bob' }).click()
  await bob.getByRole('button', { name: 'Alice' }).click()

  await send(alice, 'notes.txt', '你好')
  const tab = bob.waitForEvent('popup')
  await open(bob, 'notes.txt')
  await (await tab).getByText('你好').waitFor()

  await standIn.fault({ path: '/upload/file', user, delayMs: 3_000 })
  const upload = alice.waitForRequest('**/upload/file')
  await send(alice, 'page.html', '<script>document.title = "!"</script>')
  await upload
  await alice.reload()
  // The client starts anew and sends it then: on a busy machine that takes its time.
  await bob.getByText('page.html').waitFor({ timeout: 60_000 })
  await open(bob, 'page.html')
  const download = bob.waitForEvent('download')
  await bob.getByRole('button', { name: '保存文件' }).tap()
  const saved = await download
  expect(saved.suggestedFilename()).toBe('page.html')
  expect(await readFile(await saved.path(), 'utf8')).toContain('<script>')
  expect(await bob.title()).not.toBe('!')
})
