import { afterAll, beforeAll, expect, test } from 'vitest'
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
  await standIn.as(ben).get(`/meeting/token?meeting_id=${meeting_id}`)

  await standIn.as(ann).post('/meeting/leave', { meeting_id })
  await bensSocket!.next('meeting_ended')
  const active = await standIn.as(ben).get(`/meeting/active?chat_id=${group}`)
  expect(active).toEqual({ has_active: false })
})
