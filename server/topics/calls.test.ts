import { randomUUID } from 'node:crypto'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { startStandInServer } from '../start'
import { openSocket } from '../testing/openSocket'
import { standInAt, type TestUser } from '../testing/standIn'

let server: Awaited<ReturnType<typeof startStandInServer>>
let standIn: ReturnType<typeof standInAt>

beforeAll(async () => {
  server = await startStandInServer()
  standIn = standInAt(server.url)
})
afterAll(() => server.close())
afterEach(() => vi.useRealTimers())

interface Admission {
  call_id: number
  channel_name: string
  rtc_user_id: string
  user_sig: string
}

type Phone = Awaited<ReturnType<typeof aPhone>>

async function aPhone(user: TestUser) {
  const socket = await openSocket(server.url, user)
  return { ...standIn.as(user), user, socket }
}

/** Ben has a second device. */
async function ring() {
  const users = [await standIn.newUser({ nickname: 'Ann' }), await standIn.newUser()]
  const [ann, ben] = (await Promise.all(users.map(aPhone))) as [Phone, Phone]
  const device = { id: randomUUID(), type: 'ios', name: 'Tablet' }
  const token = server.world.sessions.start(server.world.users.get(ben.user.uuid)!, device)
  const tablet = await aPhone({ ...ben.user, token })
  const call = await ann.post<Admission>('/call/create', {
    target_user_id: ben.user.uuid,
    call_type: 'video',
  })
  for (const { socket } of [ben, tablet]) {
    expect(await socket.next('incoming_call')).toMatchObject({
      call_id: call.call_id,
      caller_id: ann.user.uuid,
      caller_name: 'Ann',
      call_type: 'video',
    })
  }
  return { ann, ben, tablet, call, about: { call_id: call.call_id } }
}

type Ringing = Awaited<ReturnType<typeof ring>>
type Told = [who: 'ann' | 'ben' | 'tablet', type: string]

const accept = ({ ben, about }: Ringing) => ben.post<Admission>('/call/accept', about)

test.each<[string, (call: Ringing) => Promise<unknown>, Told[], string]>([
  [
    'declined',
    ({ ben, about }) => ben.post('/call/reject', { ...about, reason: 'decline' }),
    [
      ['ann', 'call_rejected'],
      ['tablet', 'call_cancelled'],
    ],
    '已拒绝',
  ],
  [
    'busy',
    ({ ben, about }) => ben.post('/call/reject', { ...about, reason: 'busy' }),
    [['ann', 'call_rejected']],
    '对方忙',
  ],
  [
    'taken back',
    ({ ann, call }) => ann.delete(`/call/${call.call_id}?reason=cancelled`),
    [
      ['ben', 'call_cancelled'],
      ['tablet', 'call_cancelled'],
    ],
    '已取消',
  ],
  [
    'not answered',
    ({ ann, call }) => ann.delete(`/call/${call.call_id}?reason=answer_timeout`),
    [['ben', 'call_cancelled']],
    '无应答',
  ],
  [
    'taken back while it was answered',
    async (ringing) => {
      await accept(ringing)
      await ringing.ann.delete(`/call/${ringing.call.call_id}?reason=cancelled`)
    },
    [['ben', 'call_ended']],
    '00:00',
  ],
  [
    'hung up',
    async (ringing) => {
      await accept(ringing)
      await ringing.ben.post('/call/end', { ...ringing.about, reason: 'hangup' })
    },
    [
      ['ann', 'call_accepted'],
      ['tablet', 'call_answered_elsewhere'],
      ['ann', 'call_ended'],
    ],
    '00:00',
  ],
  [
    'given up for the next one',
    ({ ann, ben }) =>
      ann.post('/call/create', { target_user_id: ben.user.uuid, call_type: 'voice' }),
    [
      ['ben', 'call_cancelled'],
      ['ben', 'incoming_call'],
    ],
    '已取消',
  ],
])('a call that was %s', async (_, act, told, outcome) => {
  const ringing = await ring()
  await act(ringing)
  for (const [who, type] of told) await ringing[who].socket.next(type)
  const { message } = (await ringing.ben.socket.next('new_message')) as Record<string, unknown>
  expect(message).toMatchObject({
    type: 11,
    sender_id: ringing.ann.user.uuid,
    content: { text: `视频通话 ${outcome}` },
  })
  await expect(ringing.ann.post('/call/heartbeat', ringing.about)).rejects.toThrow('409')
  await ringing.ann.post('/call/end', { ...ringing.about, reason: 'hangup' })
})

test('a call ends that nobody answers, or that one device is not heard of for a minute', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const unanswered = await ring()
  vi.advanceTimersByTime(45_000)
  await unanswered.ben.socket.next('call_cancelled')
  await unanswered.ann.socket.next('call_ended')

  const answered = await ring()
  await accept(answered)
  vi.advanceTimersByTime(50_000)
  for (const { post } of [answered.ann, answered.ben]) await post('/call/heartbeat', answered.about)
  vi.advanceTimersByTime(50_000)
  await answered.ann.post('/call/heartbeat', answered.about)
  vi.advanceTimersByTime(10_000)
  expect(await answered.ann.socket.next('call_ended')).toMatchObject({
    reason: 'remote_network_timeout',
  })
})

test('only one device answers, and strangers have no part in the call', async () => {
  const ringing = await ring()
  const { ann, tablet, call, about } = ringing
  await expect(ann.post('/call/accept', about)).rejects.toThrow('403')
  await accept(ringing)
  await expect(tablet.post('/call/accept', about)).rejects.toThrow('409')
  const stranger = standIn.as(await standIn.newUser())
  await expect(stranger.post('/call/end', { ...about, reason: 'hangup' })).rejects.toThrow('404')
  const query = `call_id=${call.call_id}&channel_name=${call.channel_name}`
  await expect(stranger.get(`/call/token?${query}`)).rejects.toThrow('404')
})

test('whoever blocked the caller is not rung', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  await standIn.as(ben).post('/user/blocked', { user_id: ann.uuid })
  const call = { target_user_id: ben.uuid, call_type: 'voice' }
  await expect(standIn.as(ann).post('/call/create', call)).rejects.toThrow('403')
})

/** A device's line to a room; `said` has everything that came through it. */
async function enterRoom({ channel_name, rtc_user_id, user_sig }: Admission) {
  const query = new URLSearchParams({ channel: channel_name, user: rtc_user_id, token: user_sig })
  const socket = new WebSocket(`${server.url}/api/v1/rtc?${query}`)
  const said: unknown[] = []
  const closed = vi.fn()
  socket.on('message', (data) => said.push(JSON.parse(String(data))))
  socket.on('close', closed)
  await new Promise((resolve) => socket.once('open', resolve))
  return { socket, said, closed }
}

test('a room opens for its passes alone, passes signals on, and closes with the call', async () => {
  const ringing = await ring()
  const { ann, call, about } = ringing
  const answered = await accept(ringing)
  const annsLine = await enterRoom(call)
  await vi.waitFor(() => expect(annsLine.said).toEqual([{ type: 'entered', members: [] }]))

  const intruder = await enterRoom({ ...answered, user_sig: call.user_sig })
  await vi.waitFor(() => expect(intruder.closed).toHaveBeenCalledWith(4401, expect.anything()))

  const bensLine = await enterRoom(answered)
  const signal = { link: 'l', offer: {} }
  bensLine.socket.send(JSON.stringify({ type: 'signal', to: call.rtc_user_id, signal }))
  await vi.waitFor(() =>
    expect(annsLine.said.slice(1)).toEqual([
      { type: 'joined', user: answered.rtc_user_id },
      { type: 'signal', from: answered.rtc_user_id, signal },
    ]),
  )

  await standIn.cutRoomLines(ringing.ben.user)
  const left = { type: 'left', user: answered.rtc_user_id, reason: 'dropped' }
  await vi.waitFor(() => expect(annsLine.said.at(-1)).toEqual(left))

  await ann.post('/call/end', { ...about, reason: 'hangup' })
  await vi.waitFor(() => expect(annsLine.closed).toHaveBeenCalledWith(4410, expect.anything()))
})

test('a pass that runs out ends the line, unless a new one is shown in time', async () => {
  const ringing = await ring()
  const { call_id, channel_name } = await accept(ringing)
  const { ben } = ringing
  await standIn.shortenRoomPasses(ben.user, 60)
  const query = new URLSearchParams({ call_id: String(call_id), channel_name })
  const newPass = () => ben.get<Admission>(`/call/token?${query}`)
  const [first, second] = [await newPass(), await newPass()]

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const line = await enterRoom(first)
  await vi.waitFor(() => expect(line.said).toHaveLength(1))
  vi.advanceTimersByTime(30_000)
  await vi.waitFor(() => expect(line.said.at(-1)).toEqual({ type: 'expiring' }))
  line.socket.send(JSON.stringify({ type: 'renew', token: second.user_sig }))
  line.socket.send(JSON.stringify({ type: 'signal', to: ben.user.id, signal: 'read both' }))
  await vi.waitFor(() => expect(line.said.at(-1)).toMatchObject({ signal: 'read both' }))
  vi.advanceTimersByTime(50_000)
  expect(line.socket.readyState).toBe(WebSocket.OPEN)
  vi.advanceTimersByTime(10_000)
  await vi.waitFor(() => expect(line.closed).toHaveBeenCalledWith(4401, expect.anything()))
})
