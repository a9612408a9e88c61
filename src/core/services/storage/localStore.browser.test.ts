import { expect, test } from 'vitest'
import { LocalStoreService } from './LocalStoreService'
import { MessageModel } from './models/MessageModel'

const store = new LocalStoreService()

function message(id: string, values: Partial<MessageModel> = {}) {
  const { storeId, ...fields } = values
  return new MessageModel({
    id,
    chatId: 'chat',
    senderId: 'bo',
    senderName: 'Bo',
    content: id,
    ...fields,
  })
}

test('first', async () => {
  await store.claimFor('ann')
  const database = store.database
  await database.messageModels.put([message('a'), message('b', { createdAt: new Date(5) })])
  expect((await database.messageModels.newestOfChat('chat', 50)).map((m) => m.id)).toEqual([
    'a',
    'b',
  ])
  expect(await database.messageModels.get('b')).toEqual(message('b', { createdAt: new Date(5) }))
})
