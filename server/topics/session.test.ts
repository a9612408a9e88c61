/*
 * Runs sign-in, registration and password changes over real HTTP and sockets against one server,
 * which is started once and shared by the tests. Each test makes its own user, so they do not
 * disturb one another. Where the HTTP status and the `code` in the body differ, the tests look at
 * `code`.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startStandInServer } from '../start'
import { openSocket } from '../testing/openSocket'
import { standInAt } from '../testing/standIn'

let server: Awaited<ReturnType<typeof startStandInServer>>
let standIn: ReturnType<typeof standInAt>

beforeAll(async () => {
  server = await startStandInServer()
  standIn = standInAt(server.url)
})
afterAll(() => server.close())

/**
 * Merges the HTTP status into the JSON body, so that a test can match both at once.
 */
async function post(path: string, body: object, token = '') {
  const response = await fetch(`${server.url}/api/v1${path}`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${token}` },
    body: JSON.stringify(body),
  })
  return { status: response.status, ...(await response.json()) }
}

/**
 * The second device in these tests: it is not the one that `newUser` signs in with.
 */
const phone = { device_id: 'phone-1', device_type: 'android', device_name: 'Phone' }

test('an expired token is refused, and can be exchanged for one that works', async () => {
  const ann = await standIn.newUser()
  await standIn.expireToken(ann)
  expect(await post('/message/sync', {}, ann.token)).toMatchObject({ status: 401, code: 401 })

  // The expired token itself is what gets exchanged; no password is sent.
  const { data } = await post('/auth/refresh', {}, ann.token)
  await expect(standIn.as({ ...ann, token: data.token }).get('/user/me')).resolves.toMatchObject({
    uuid: ann.uuid,
  })
  await standIn.endSessions(ann)
  // Once the sessions have ended, even the fresh token can no longer be exchanged.
  expect(await post('/auth/refresh', {}, data.token)).toMatchObject({ status: 401 })
})

test('a new device of a locked account needs the code, and may try it again', async () => {
  const ann = await standIn.newUser({ hasDeviceLock: true })
  const credentials = { username: ann.username, password: ann.password, ...phone }
  const refused = await post('/auth/login', credentials)
  // The refusal arrives with HTTP status 200 and is known by its code, 1001.
  expect(refused).toMatchObject({ status: 200, code: 1001 })

  const ticket = refused.data.verify_ticket
  const verify = (code: string) => post('/auth/device-lock/verify', { ticket, code })
  // The wrong code must not use up the ticket, as the next line succeeds with the same one.
  expect(await verify('000000')).toMatchObject({ message: '验证码错误' })
  expect(await verify('123456')).toMatchObject({ code: 0, data: { user: { uuid: ann.uuid } } })
  // The device has passed the check once, so the same login now needs no code.
  expect(await post('/auth/login', credentials)).toMatchObject({ code: 0 })
})

test('a phone registers with a code that was sent to it', async () => {
  const account = {
    username: '',
    password: 'secret-1',
    nickname: '小明',
    phone: '13712345678',
    phone_code: '123456',
    ...phone,
  }
  // These are the right digits, but no code has been sent yet, so they must fail.
  expect(await post('/auth/register', account)).toMatchObject({ message: '验证码错误' })
  await post('/auth/register/send-code', { phone: account.phone })
  // Asking again at once is refused, yet the code from the first request still works below.
  expect(await post('/auth/register/send-code', { phone: account.phone })).toMatchObject({
    code: 429,
  })
  expect(await post('/auth/register', account)).toMatchObject({
    code: 0,
    data: { user: { nickname: '小明' } },
  })
  // The account was made with an empty username, so the login goes by phone.
  const login = { username: account.phone, by_phone: true, password: account.password, ...phone }
  expect(await post('/auth/login', login)).toMatchObject({ code: 0 })
})

test('a new password signs the other devices out', async () => {
  const ann = await standIn.newUser()
  const socket = await openSocket(server.url, ann)
  // This second session changes the password, so it is the one that must survive; the socket
  // belongs to the first device.
  const { data } = await post('/auth/login', {
    username: ann.username,
    password: ann.password,
    ...phone,
  })
  await post('/user/password/send-change-code', {}, data.token)
  const change = { code: '123456', new_password: 'new-secret' }
  expect(await post('/user/password/change-by-code', change, data.token)).toMatchObject({ code: 0 })
  expect(await socket.next('force_logout')).toMatchObject({ device_ids: [ann.deviceId] })
  // The test ends when the server has closed the socket, and would time out if it stayed open.
  await socket.closed
})

test('where a phone is demanded, everything else waits until one is bound', async () => {
  const ann = await standIn.newUser({ phone: '', settings: { require_phone_bind: true } })
  // The same request is made before and after binding, so the missing phone is what makes the
  // difference.
  await expect(standIn.as(ann).get('/chat/list')).rejects.toThrow('请先绑定手机号')
  await standIn.as(ann).post('/user/phone/send-bind-code', { phone: '13611112222' })
  await standIn.as(ann).post('/user/phone/bind', { phone: '13611112222', code: '123456' })
  await expect(standIn.as(ann).get('/chat/list')).resolves.toMatchObject({ list: [] })
})
