import { expect, test } from 'vitest'
import { deviceOf } from '@/testing/deviceOf'
import { standIn } from '../../../server/testing/standIn'

test('announcements and pinned messages come, change and go', async () => {
  const ann = await standIn.newUser()
  const group = await standIn.openChat({ type: 'group', name: 'Team', members: [ann] })
  const { chats } = deviceOf(ann)
  const newest = async () => (await chats.getAnnouncements(group, 1)).data?.list[0]

  await chats.createAnnouncement(group, 'Old news')
  await chats.createAnnouncement(group, 'News')
  const { id = 0 } = (await newest()) ?? {}
  await chats.updateAnnouncement(group, id, 'Better news')
  expect(await newest()).toMatchObject({ content: 'Better news', authorName: ann.nickname })
  await chats.deleteAnnouncement(group, id)
  expect((await chats.getAnnouncements(group, 20)).data).toMatchObject({
    total: 1,
    list: [{ content: 'Old news' }],
  })

  const { msg_id } = await standIn.as(ann).say(group, 'Pin me')
  await chats.pinMessage(group, msg_id)
  const pinned = { items: [{ message_id: msg_id, message_text: 'Pin me' }] }
  expect((await chats.getPinnedMessage(group)).data).toMatchObject(pinned)
  await chats.unpinMessage(group, msg_id)
  expect((await chats.getPinnedMessage(group)).data).not.toMatchObject(pinned)
})
