import { expect, test } from 'vitest'
import { messageKinds } from '@/domain/kinds/messageKinds'
import { deviceOf } from '@/testing/deviceOf'
import { standIn } from '../../../server/testing/standIn'

test('old messages are found by their words, by what they share and around a picture', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const chat = await standIn.openChat({ members: [ann, ben] })
  const photo = (name: string) => ({
    type: messageKinds.image.wire,
    content: { media: { url: `/uploads/images/${name}.jpg`, size: 1, mime_type: 'image/jpeg' } },
  })
  const messages = [photo('a'), { text: 'Lunch at https://a.b?' }, photo('b'), photo('c')]
  await standIn.seedMessages(chat, { messages })
  const { chats } = deviceOf(ann)

  expect((await chats.searchMessages(chat, 'lunch')).data?.list).toMatchObject([
    { text: 'Lunch at https://a.b?' },
  ])
  expect((await chats.getChatMediaCounts(chat)).data).toEqual({
    media: 3,
    file: 0,
    link: 1,
    voice: 0,
  })
  const shared = (await chats.getChatMedia(chat, 'media', 1)).data
  expect(shared).toMatchObject({ total: 3 })
  expect(shared?.list[0]?.mediaUrl).toMatch(/^http.*\/uploads\/images\/c\.jpg$/)

  const older = await chats.mediaWindow(chat, 3, { newer: false })
  expect(older).toMatchObject({ code: 0, data: { messages: [{ seq: 1 }], next: 0 } })
  const newer = await chats.mediaWindow(chat, 3, { newer: true })
  expect(newer.data?.messages).toMatchObject([{ seq: 4 }])
})
