import { fromMessageModel } from '../src/domain/messages/fromMessageModel'
import { mergeServerMessageSnapshot } from '../src/domain/messages/list/mergeServerMessageSnapshot'
import type { MessageItem } from '../src/domain/messages/MessageItem'
import { MessageListNotifier } from '../src/domain/messages/MessageListNotifier'
import { LocalStoreService } from '../src/domain/storage/LocalStoreService'
import { FakeConversation } from '../src/testing/FakeConversation'
import type { Comparison } from './compare'
import { CHAT, message } from './message'
import { PlainStore } from './PlainStore'

const OWNER = 'bench'

/** The message list against the same rows, written, read and sorted in the plainest way. */
export async function messageList(): Promise<Comparison[]> {
  const models = Array.from({ length: 10_000 }, (_, index) => message(index))
  const rows = models.map(fromMessageModel).reverse()
  const store = LocalStoreService.instance
  await store.claimFor(OWNER)
  await store.database.messageModels.put(models)
  const plain = await PlainStore.open()
  await plain.put(models)

  return [
    {
      name: 'Show a conversation of 10,000 remembered messages',
      client: async () => {
        const list = openList()
        await list.prepareForOpen()
        list.dispose()
      },
      plain: async () => sorted((await plain.newest(50)) as MessageItem[]),
    },
    {
      name: 'Merge a page into 1,000 rows',
      client: async () => {
        const current = rows.slice(0, 1_000)
        const page = rows.slice(0, 30)
        const snapshot = { page, deletedIds: new Set(''), keptIds: new Set(''), hasMore: true }
        mergeServerMessageSnapshot(current, snapshot)
        await openList().cache.save(page)
      },
      plain: async () => {
        sorted(rows.slice(0, 1_000))
        await plain.put(models.slice(-30))
      },
    },
    {
      name: 'Take in 1,000 live messages',
      client: () => takeIn(1_000),
      plain: async () => {
        let taken: MessageItem[] = []
        for (const row of rows.slice(0, 1_000)) taken = sorted([row, ...taken])
        await plain.put(models.slice(0, 1_000))
      },
    },
  ]
}

const openList = (chat = new FakeConversation()) =>
  new MessageListNotifier({ ...chat.partsFor(OWNER), chatId: CHAT })

async function takeIn(count: number): Promise<void> {
  const chat = new FakeConversation()
  const list = new MessageListNotifier(chat.partsFor(OWNER))
  for (let index = 0; index < count; index++) chat.write('ben', `Message ${index}`)
  while (chat.frames.length > 0) chat.dispatch()
  await list.events.run(() => {})
  await list.cache.save(list.state.slice(0, 1))
  list.dispose()
}

const sorted = (rows: readonly MessageItem[]) =>
  rows.toSorted((a, b) => b.createdAt.getTime() - a.createdAt.getTime())
