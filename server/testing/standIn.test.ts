import { afterAll, beforeAll, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { startStandInServer } from '../start'
import { standInAt } from './standIn'

let server: Awaited<ReturnType<typeof startStandInServer>>
let standIn: ReturnType<typeof standInAt>

beforeAll(async () => {
  server = await startStandInServer()
  standIn = standInAt(server.url)
})
afterAll(() => server.close())

test('ten thousand messages are there at once, in pages from the newest', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const chat = await standIn.openChat({ members: [ann, ben] })
  await standIn.seedMessages(chat, { count: 10_000 })

  const list = (query: string) =>
    standIn.as(ann).get<{ seq: number }[]>(`/message/list?chat_id=${chat}&limit=30${query}`)
  expect((await list('')).map((row) => row.seq).slice(0, 2)).toEqual([10_000, 9_999])
  expect((await list('&before_seq=31')).at(-1)?.seq).toBe(1)
})

test('a fault meets only the account that it was made for, and only as often as asked', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  await standIn.fault({ user: ann, path: '/chat/list', refuse: { code: 503, message: '操作失败' } })

  await expect(standIn.as(ben).get('/chat/list')).resolves.toBeTruthy()
  await expect(standIn.as(ann).get('/chat/list')).rejects.toThrow('503')
  await expect(standIn.as(ann).get('/chat/list')).resolves.toBeTruthy()
})

test('a connection dropped after the work leaves the message sent once', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const chat = await standIn.openChat({ members: [ann, ben] })
  await standIn.fault({ user: ann, path: '/message/send', drop: 'after' })
  const message = { chat_id: chat, type: 1, content: { text: 'once' }, msg_id: 'm1' }

  await expect(standIn.as(ann).post('/message/send', message)).rejects.toThrow()
  await expect(standIn.as(ann).post('/message/send', message)).resolves.toMatchObject({ seq: 1 })
  expect(await standIn.requests({ user: ann, path: '/message/send' })).toHaveLength(2)
})

test('settings can differ for one user', async () => {
  const ann = await standIn.newUser({ settings: { message_crypto_mode: 'strict' } })
  const ben = await standIn.newUser()
  const mode = async (user: typeof ann) =>
    (await standIn.as(user).get<Record<string, unknown>>('/app/settings')).message_crypto_mode
  expect([await mode(ann), await mode(ben)]).toEqual(['strict', 'plain'])
})

test('a frame is pushed to the sockets of the user', async () => {
  const ann = await standIn.newUser()
  const socket = new WebSocket(`${server.url}/api/v1/ws?token=${ann.token}`)
  await new Promise((resolve) => socket.once('open', resolve))
  const received = new Promise((resolve) => socket.once('message', resolve))
  await standIn.push(ann, { type: 'profile_updated' })
  expect(String(await received)).toBe('{"type":"profile_updated"}')
})
