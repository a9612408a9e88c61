import { afterEach, expect, test } from 'vitest'
import { type Container, createContainer, override } from '@/core/container/Container'
import { apiClientProvider, httpProvider } from '@/domain/api/apiClientProvider'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { AssistantAttachment } from './AssistantAttachment'

let container: Container
afterEach(() => container.dispose())

function signIn(answer: FakeAnswer) {
  const network = fakeHttp(() => answer)
  container = createContainer([override(httpProvider, network.http)])
  container.read(apiClientProvider).setToken('ann')
  return network
}

const whole = { body: 'notes', headers: { 'content-type': 'application/octet-stream' } }
const notes = { id: 7, name: 'notes.txt', size: 5 }

test('a file comes for the session, under its own name', async () => {
  const { requests, paths } = signIn(whole)
  const file = await AssistantAttachment.load(notes)
  expect([file.name, await file.text()]).toEqual(['notes.txt', 'notes'])
  expect(paths()).toEqual(['/chat/file-assistant/7/file'])
  expect(requests[0]?.headers).toEqual({ Authorization: 'Bearer ann' })
})

test.each<[string, FakeAnswer, object]>([
  ['one of another length', whole, { size: 6 }],
  ['what the server does not call a file', { ...whole, headers: {} }, {}],
  ['a refusal', { status: 404 }, {}],
  ['one whose name no system keeps', whole, { name: 'con.txt' }],
])('%s is no file', async (_, answer, item) => {
  signIn(answer)
  await expect(AssistantAttachment.load({ ...notes, ...item })).rejects.toThrow()
})
