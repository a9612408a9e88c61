import { expect, test } from 'vitest'
import { deviceOf } from '@/testing/deviceOf'
import { standIn } from '../../../server/testing/standIn'

test('a group is founded, changed, marked, and joined with approval', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const [anns, bens] = [deviceOf(ann).chats, deviceOf(ben).chats]
  const founded = await anns.createChat('group', { name: 'Team', memberIds: [], isPublic: true })
  expect(founded).toMatchObject({ code: 0, data: { type: 'group', name: 'Team', myRole: 3 } })
  const id = founded.data?.id ?? ''
  const changed = await anns.updateChat(id, { name: 'Crew', joinApproval: true })
  expect(changed.data).toMatchObject({ name: 'Crew', joinApproval: true, isPublic: true })

  expect(await bens.joinChat(id)).toMatchObject({ data: { requires_approval: true } })
  const { data: requests = [] } = await anns.getJoinRequests(id)
  expect(requests).toMatchObject([{ nickname: ben.nickname }])
  await anns.reviewJoinRequest(id, requests[0]?.id ?? '', true)
  expect(await bens.getChat(id)).toMatchObject({ data: { myRole: 1, memberCount: 2 } })

  expect(await bens.togglePin(id)).toMatchObject({ code: 0, data: true })
  expect(await bens.toggleMuteChat(id)).toMatchObject({ code: 0, data: true })
  expect(await bens.toggleUnread(id)).toMatchObject({ code: 0, data: 1 })
  const { data: rows } = await bens.getChatList()
  const marks = { isPinned: true, isMuted: true, unreadCount: 1 }
  expect(rows).toContainEqual(expect.objectContaining({ chatId: id, type: 'group', ...marks }))

  expect(await bens.leaveChat(id)).toMatchObject({ code: 0 })
  expect(await bens.ensureSelfChat()).toMatchObject({ data: { chat_id: expect.any(String) } })
})
