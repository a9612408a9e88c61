import { afterEach, beforeEach, expect, test } from 'vitest'
import { type Container, createContainer, override } from '@/core/container/Container'
import { apiClientProvider, httpProvider } from '@/domain/api/apiClientProvider'
import { HttpFailure } from '@/platform/http'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { attachmentProvider } from './attachmentProvider'
import { BlockedAttachment } from './downloadAttachment'

const source = '/uploads/files/a1.pdf'
const report = attachmentProvider({ source, name: '../report?.pdf' })

let container: Container
let answer: FakeAnswer
let network: ReturnType<typeof fakeHttp>

beforeEach(() => {
  answer = { body: 'numbers' }
  network = fakeHttp(() => answer)
  container = createContainer([override(httpProvider, network.http)])
  container.read(apiClientProvider).setToken('ann')
})
afterEach(() => container.dispose())

const status = () => container.read(report).status

test('a download is there until the session ends, under a name that is safe to keep', async () => {
  await container.notifier(report).download()
  expect(status()).toBe('here')
  const file = await container.notifier(report).file()
  expect([file.name, await file.text()]).toEqual(['report_.pdf', 'numbers'])

  container.read(apiClientProvider).setToken('ben')
  expect(status()).toBe('away')
  await expect(container.notifier(report).file()).rejects.toThrow()
})

test.each([
  ['a broken download', { body: 'num', headers: { 'content-length': '7' } }],
  ["a proxy's web page", { body: '<html>', headers: { 'content-type': 'text/html' } }],
])('%s is no file, and the next one may be', async (_, first) => {
  answer = first
  await expect(container.notifier(report).download()).rejects.toThrow()
  expect(status()).toBe('away')
  answer = { body: 'numbers' }
  await container.notifier(report).download()
  expect(status()).toBe('here')
})

test('a web page that somebody has sent is a file', async () => {
  answer = { body: '<html>', headers: { 'content-type': 'text/html' } }
  const page = container.notifier(attachmentProvider({ source, name: 'page.html' }))
  await page.download()
  expect(page.state.status).toBe('here')
})

test('nobody opens what the server has taken back; without a network it stays for later', async () => {
  await container.notifier(report).download()
  for (const silence of [new HttpFailure('connectionError'), { status: 502 }]) {
    answer = silence
    await expect(container.notifier(report).file()).rejects.toThrow()
    expect(status()).toBe('here')
  }
  answer = { status: 403 }
  await expect(container.notifier(report).file()).rejects.toThrow()
  expect(status()).toBe('away')
})

test.each([
  ['its name', { source, name: 'game.APK ' }, {}],
  ['its address', { source: '/uploads/files/a%2Eapk', name: 'a.pdf' }, {}],
  [
    'its type',
    { source, name: 'a.pdf' },
    { 'content-type': 'application/vnd.android.package-archive' },
  ],
])('an Android package is known by %s', async (_, given, headers) => {
  answer = { headers }
  const attachment = container.notifier(attachmentProvider(given))
  await expect(attachment.download()).rejects.toBeInstanceOf(BlockedAttachment)
  expect(attachment.state.status).toBe('away')
})

test('no token goes to other hosts', async () => {
  const elsewhere = { source: 'https://files.example/a.pdf', name: '' }
  const attachment = container.notifier(attachmentProvider(elsewhere))
  await attachment.download()
  expect(network.requests[0]?.headers).toEqual({})
  expect((await attachment.file()).name).toBe('a.pdf')
})
