import { expect, test } from 'vitest'
import { ApiClient } from '@/domain/api/ApiClient'
import { http } from '@/platform/http'
import { standIn } from '../../../server/testing/standIn'
import { MeetingService } from './MeetingService'

async function person(nickname: string) {
  const user = await standIn.newUser({ nickname })
  const api = new ApiClient(http)
  api.setToken(user.token)
  return { ...user, meetings: new MeetingService(api) }
}

test('a meeting from its start to its end', async () => {
  const [ann, ben, cid] = [await person('Ann'), await person('Ben'), await person('Cid')]
  const chat = await standIn.openChat({ type: 'group', members: [ann, ben, cid] })

  const created = await ann.meetings.createMeeting(chat, [ben.uuid], 'voice', 'Plans')
  const id = created.data?.meetingId ?? ''
  expect(created.data).toMatchObject({ meetingType: 'voice', title: 'Plans' })
  const active = await ben.meetings.getActiveMeeting(chat)
  expect(active.data).toEqual({ hasActive: true, meetingId: id, title: 'Plans', hostName: 'Ann' })

  expect((await ben.meetings.joinMeeting(id)).data?.approvalRequired).toBe(false)
  expect((await cid.meetings.joinMeeting(id)).data?.approvalRequired).toBe(true)
  const done = [
    await ann.meetings.reviewJoinRequest(id, cid.uuid, true),
    await ann.meetings.inviteMembers(id, [cid.uuid]),
    await ann.meetings.muteMember(id, ben.uuid, { mutedAudio: true }),
    await ann.meetings.updateMeetingTitle(id, 'New plans'),
    await ann.meetings.transferHost(id, ben.uuid),
    await ben.meetings.heartbeatMeeting(id),
    await ann.meetings.leaveMeeting(id, { reason: ' tired ' }),
  ]
  expect(done.map(({ code }) => code)).toEqual(done.map(() => 0))
  expect((await ben.meetings.getMeetingToken(id)).data?.expiresAt?.getTime()).toBeGreaterThan(
    Date.now(),
  )

  await ben.meetings.endMeeting(id)
  const { data } = await cid.meetings.getMeetingDetail(id)
  expect(data).toMatchObject({ title: 'New plans', status: 'ended', startTime: expect.any(Date) })
  expect(data?.participants.slice(0, 2)).toMatchObject([
    { userName: 'Ann', role: 'member', status: 'left' },
    { userName: 'Ben', role: 'host' },
  ])
})
