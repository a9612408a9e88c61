import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { openTalk } from './openTalk'

async function send(page: Page, name: string, content: string): Promise<void> {
  await page.getByRole('button', { name: '更多', expanded: false }).tap()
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

test('a file opens on the other side, or is saved when nothing there may show it', async () => {
  const { alice, bob } = await openTalk()

  await send(alice, 'notes.txt', '你好')
  const tab = bob.waitForEvent('popup')
  await open(bob, 'notes.txt')
  await (await tab).getByText('你好').waitFor()

  await send(alice, 'page.html', '<script>document.title = "!"</script>')
  await open(bob, 'page.html')
  const download = bob.waitForEvent('download')
  await bob.getByRole('button', { name: '保存文件' }).tap()
  const saved = await download
  expect(saved.suggestedFilename()).toBe('page.html')
  expect(await readFile(await saved.path(), 'utf8')).toContain('<script>')
  expect(await bob.title()).not.toBe('!')
})
