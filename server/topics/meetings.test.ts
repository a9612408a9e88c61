/*
 * Runs meetings end to end against a server started once for both tests, over its HTTP calls and,
 * in the first test, its sockets too. The first test follows the way in by the host's approval,
 * the second the patience timers that count silent participants out. Each test makes its own users
 * and group, so neither sees the other's meeting.
 */
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { startStandInServer } from '../start'
import { openSocket } from '../testing/openSocket'
import { standInAt } from '../testing/standIn'

let server: Awaited<ReturnType<typeof startStandInServer>>
beforeAll(async () => {
  server = await startStandInServer()
})
afterAll(() => server.close())

test('the host lets a late guest in, and the meeting ends when the host leaves', async () => {
  const standIn = standInAt(server.url)
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const group = await standIn.openChat({ type: 'group', name: 'Team', members: [ann, ben] })
  const [annsSocket, bensSocket] = await Promise.all(
    [ann, ben].map((user) => openSocket(server.url, user)),
  )

  // Nobody is invited, so Ben is unknown to the meeting and his join below has to wait for
  // approval.
  const { meeting_id } = await standIn.as(ann).post<{ meeting_id: string }>('/meeting/create', {
    chat_id: group,
    meeting_type: 'video',
    title: 'Plans',
    invitee_user_ids: [],
    max_participants: 32,
  })
  await bensSocket!.next('meeting_started')
  const asked = await standIn.as(ben).post('/meeting/join', { meeting_id })
  expect(asked).toMatchObject({ approval_required: true })
  const request = await annsSocket!.next('meeting_join_request')
  await standIn.as(ann).post('/meeting/join-request/review', {
    meeting_id,
    target_user_id: request.request_user_id,
    approve: true,
  })
  expect(await bensSocket!.next('meeting_join_request_reviewed')).toMatchObject({ approved: true })
  // The token call answers only participants whose status is 'joined', so it shows that the
  // approval really brought Ben in.
  await standIn.as(ben).get(`/meeting/token?meeting_id=${meeting_id}`)

  await standIn.as(ann).post('/meeting/leave', { meeting_id })
  await bensSocket!.next('meeting_ended')
  const active = await standIn.as(ben).get(`/meeting/active?chat_id=${group}`)
  expect(active).toEqual({ has_active: false })
})

test('a member who is not heard of any more has left, and a meeting ends with its host', async () => {
  const standIn = standInAt(server.url)
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const group = await standIn.openChat({ type: 'group', name: 'Team', members: [ann, ben] })
  // Must come before the meeting is created, because creating and joining already set patience
  // timers. Date is not faked and keeps running.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { meeting_id } = await standIn.as(ann).post<{ meeting_id: string }>('/meeting/create', {
    chat_id: group,
    meeting_type: 'video',
    title: 'Plans',
    invitee_user_ids: [ben.uuid],
  })
  await standIn.as(ben).post('/meeting/join', { meeting_id })
  const stands = async () => {
    const detail = await standIn
      .as(ben)
      .get<{ status: string; participants: { status: string }[] }>(
        `/meeting/detail?meeting_id=${meeting_id}`,
      )
    return [detail.status, ...detail.participants.map(({ status }) => status)]
  }

  // Patience is 90 seconds. At 80 both are still in, and Ann's heartbeat moves her deadline to
  // 170. At 160 Ben, silent since 0, has been out since 90.
  vi.advanceTimersByTime(80_000)
  await standIn.as(ann).post('/meeting/heartbeat', { meeting_id })
  vi.advanceTimersByTime(80_000)
  expect(await stands()).toEqual(['active', 'joined', 'left'])
  // This reaches 170, Ann's deadline. She is the host, so her timing out ends the meeting too.
  vi.advanceTimersByTime(10_000)
  expect(await stands()).toEqual(['ended', 'left', 'left'])
})
