/*
 * Checks sending, reading, syncing, hiding, encryption and permissions through the server's HTTP
 * calls and sockets. One server serves all tests, while each test gets two new users and a new
 * chat between them, so sequence numbers start at 1 every time. Tests that need ranks open a group
 * of their own.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startStandInServer } from '../start'
import { openSocket } from '../testing/openSocket'
import { standInAt, type TestUser } from '../testing/standIn'

let server: Awaited<ReturnType<typeof startStandInServer>>
let standIn: ReturnType<typeof standInAt>
let ann: TestUser
let ben: TestUser
let chat: string

beforeAll(async () => {
  server = await startStandInServer()
  standIn = standInAt(server.url)
})
afterAll(() => server.close())

beforeEach(async () => {
  ann = await standIn.newUser()
  ben = await standIn.newUser()
  chat = await standIn.openChat({ members: [ann, ben] })
})

test('two people talk: both get the message, and the sender learns that it was read', async () => {
  // Both sockets are open before anything is said, so that no frame is sent too early to be
  // received.
  const [annsSocket, bensSocket] = await Promise.all(
    [ann, ben].map((user) => openSocket(server.url, user)),
  )
  const sent = await standIn.as(ann).say(chat, 'Hello')
  const arrival = { message: { msg_id: sent.msg_id, seq: 1, content: { text: 'Hello' } } }
  // The sender gets new_message as well, with the same id and number as the other side.
  expect(await annsSocket!.next('new_message')).toMatchObject(arrival)
  expect(await bensSocket!.next('new_message')).toMatchObject(arrival)

  await standIn.as(ben).post('/message/read', { chat_id: chat, msg_seq: 1 })
  expect(await annsSocket!.next('read')).toMatchObject({ user_id: ben.uuid, msg_seq: 1 })
  expect(await bensSocket!.next('read_sync')).toMatchObject({ chat_id: chat })
  const page = await standIn.as(ann).get(`/message/list?chat_id=${chat}`)
  expect(page).toMatchObject([{ status: 3 }])
})

// Ann's message is number 1, Ben's is 2. If sending moved Ben's reading mark to 2, marking 1 as
// read would find nothing new and Ann would get no 'read' frame.
test('writing without having looked does not count as reading', async () => {
  await standIn.as(ann).say(chat, 'Are you there?')
  await standIn.as(ben).say(chat, 'Written in a tunnel')
  const socket = await openSocket(server.url, ann)
  await standIn.as(ben).post('/message/read', { chat_id: chat, msg_seq: 1 })
  expect(await socket.next('read')).toMatchObject({ msg_seq: 1 })
})

test('the same message sent again is answered with the stored one', async () => {
  // The msg_id is chosen by the client and is the same both times; by it the server knows the
  // repetition.
  const message = { chat_id: chat, type: 1, content: { text: 'Once' }, msg_id: 'again' }
  const first = await standIn.as(ann).post('/message/send', message)
  expect(await standIn.as(ann).post('/message/send', message)).toEqual(first)
  // Syncing from 0 returns the whole chat, so a second stored copy would show up here.
  expect(await standIn.as(ben).post('/message/sync', { chat_id: chat, last_seq: 0 })).toEqual({
    messages: [first],
  })
})

test('clearing and deleting hide messages from one side only', async () => {
  const { msg_id } = await standIn.as(ann).say(chat, 'One')
  await standIn.as(ann).say(chat, 'Two')
  await standIn.as(ben).post('/message/delete', { chat_id: chat, msg_id })
  // Ben's list keeps number 2 for the second message: hiding the first does not renumber the rest.
  expect(await standIn.as(ben).get(`/message/list?chat_id=${chat}`)).toMatchObject([{ seq: 2 }])
  await standIn.as(ben).post(`/chat/${chat}/clear`)
  expect(await standIn.as(ben).get(`/message/list?chat_id=${chat}`)).toEqual([])
  // Ann still has both messages, after Ben's deletion as well as after his clearing.
  expect(await standIn.as(ann).get(`/message/list?chat_id=${chat}`)).toHaveLength(2)
})

test('encryption is refused or demanded as the settings say', async () => {
  const e2ee = { version: 1, ciphertext: 'x', iv: 'x', mac: 'x', envelopes: [] }
  const encrypted = { chat_id: chat, type: 1, e2ee }
  const send = (user: TestUser, body: object) => standIn.as(user).post('/message/send', body)
  // Under the settings at the start an encrypted message is refused; after the change below it is
  // the plain one.
  await expect(send(ann, encrypted)).rejects.toThrow('当前系统已关闭消息加密')

  await standIn.changeSettings({ message_crypto_mode: 'strict' }, { user: ben })
  await expect(standIn.as(ben).say(chat, 'plain')).rejects.toThrow('消息必须使用端到端加密发送')
  expect(await send(ben, encrypted)).toMatchObject({ e2ee })
})

test('members, admins and strangers may do what their role allows', async () => {
  const eve = await standIn.newUser()
  const group = await standIn.openChat({ type: 'group', name: 'Team', members: [ann, ben] })
  const { msg_id } = await standIn.as(ann).say(group, 'Mine')
  const named = { chat_id: group, msg_id }
  // Eve is outside the group and Ben an ordinary member. Ann's own refusal is the last: she runs
  // the group and may not simply leave it.
  const refusals: [TestUser, string, object][] = [
    [eve, '/message/sync', { chat_id: group, last_seq: 0 }],
    [eve, '/message/send', { chat_id: group, type: 1, content: { text: 'Hi' } }],
    [ben, '/message/revoke', named],
    [ben, '/message/edit', { ...named, content: 'Yours' }],
    [ben, `/chat/${group}/announcements`, { content: 'News' }],
    [ben, `/chat/${group}/pin-message`, { message_id: msg_id }],
    [ben, `/chat/${group}/mute`, { user_id: ann.uuid, duration: 10 }],
    [ann, `/chat/${group}/leave`, {}],
  ]
  for (const [user, path, body] of refusals) {
    // The path is passed as the message of the assertion, so a failure in this loop names the call
    // that was not refused.
    await expect(standIn.as(user).post(path, body), path).rejects.toThrow('403')
  }
  // This comes after the loop, so that Ben's refusals there are due to his role and not to a
  // silence.
  await standIn.as(ann).post(`/chat/${group}/mute`, { user_id: ben.uuid, duration: 10 })
  await expect(standIn.as(ben).say(group, 'Hi')).rejects.toThrow('您已被禁言')
})
