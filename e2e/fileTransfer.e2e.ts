import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { standInAt } from '../server/testing/standIn'
import { address, openPhone } from './browser'
import { newPerson } from './newPerson'
import { signIn } from './signIn'

const desk = { viewport: { width: 1280, height: 800 }, isMobile: false }

const inTransfer = (page: Page, name: string) =>
  page.getByRole('log', { name: '文件传输助手' }).getByText(name)

async function send(page: Page, name: string, content: Buffer): Promise<void> {
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '选择文件' }).click()
  const file = { name, mimeType: 'application/octet-stream', buffer: content }
  await (await chooser).setFiles([file])
}

async function saved(page: Page): Promise<Buffer> {
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '保存', exact: true }).last().click()
  return readFile(await (await download).path())
}

test('a file goes from the phone to the computer and another one back, also when the line breaks', async () => {
  const { user, phone } = await newPerson('Ann')
  const standIn = standInAt(address())
  const computer = await openPhone('/', desk)
  await signIn(computer, user.username, user.password)
  await phone.getByRole('button', { name: /文件传输助手/ }).tap()

  const report = Buffer.from('On the way home')
  await send(phone, 'report.txt', report)
  await computer.getByRole('button', { name: /文件传输助手.*report\.txt/ }).click()
  await inTransfer(computer, 'report.txt').waitFor()
  expect(await saved(computer)).toEqual(report)

  const film = Buffer.alloc(3 * 1024 * 1024, 'film')
  await standIn.fault({ user, path: '/chat/file-assistant', method: 'POST', drop: 'before' })
  await send(computer, 'film.bin', film)
  await computer.getByText('待重试：film.bin').waitFor()
  await computer.getByRole('button', { name: '重试' }).click()
  await inTransfer(phone, 'film.bin').waitFor()
  expect((await saved(phone)).equals(film)).toBe(true)

  const inbox = await standIn.as(user).get<{ items: object[] }>('/chat/file-assistant')
  expect(inbox.items).toHaveLength(2)
})
