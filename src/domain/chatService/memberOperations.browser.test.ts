import { expect, test } from 'vitest'
import { deviceOf } from '@/testing/deviceOf'
import { standIn } from '../../../server/testing/standIn'

test('who runs a group finds, silences and removes its members, and hands it over', async () => {
  const [ann, ben, cat] = await Promise.all([1, 2, 3].map(() => standIn.newUser()))
  if (!ann || !ben || !cat) throw new Error('three people are needed')
  const group = await standIn.openChat({ type: 'group', name: 'Team', members: [ann, ben, cat] })
  const { chats } = deviceOf(ann)

  await deviceOf(ben).chats.setMyGroupNickname(group, 'Benny')
  const found = await chats.searchMembers(group, ben.uuid, { pageSize: 12 })
  expect(found.data).toMatchObject([{ userId: ben.uuid, displayName: 'Benny', role: 1 }])

  expect(await chats.muteMember(group, ben.uuid, 60)).toMatchObject({ code: 0 })
  const silenced = await chats.getMuteStatus(group, ben.uuid)
  expect(silenced.data).toMatchObject({ isMuted: true, muteEndTime: expect.any(Date) })
  await chats.unmuteMember(group, ben.uuid)
  expect((await chats.getMuteStatus(group, ben.uuid)).data).toMatchObject({ isMuted: false })

  await chats.removeMember(group, cat.uuid)
  await chats.transferOwner(group, ben.uuid)
  expect((await chats.getMembers(group)).data).toMatchObject([
    { userId: ben.uuid, role: 3 },
    { userId: ann.uuid },
  ])
  const refused = await chats.muteMember(group, ben.uuid, 0)
  expect(refused).toMatchObject({ code: 403 })
})
