import { LocalStoreService } from '../src/domain/storage/LocalStoreService'
import type { Comparison } from './compare'
import { CHAT, message } from './message'
import { PlainStore } from './PlainStore'

/** The local database against the same rows, with the same indexes, in bare IndexedDB. */
export async function localStore(): Promise<Comparison[]> {
  const rows = Array.from({ length: 10_000 }, (_, index) => message(index))
  const some = rows.slice(0, 1_000)
  const store = new LocalStoreService()
  await store.claimFor('bench')
  const { messageModels } = store.database
  await messageModels.put(rows)
  const plain = await PlainStore.open()
  await plain.put(rows)
  return [
    {
      name: 'Write 1,000 messages',
      client: () => messageModels.put(some),
      plain: () => plain.put(some),
    },
    {
      name: 'Read 10,000 messages',
      client: () => messageModels.newestOfChat(CHAT, 10_000),
      plain: () => plain.newest(10_000),
    },
    {
      name: 'Open a conversation of 10,000 messages',
      client: () => messageModels.newestOfChat(CHAT, 50),
      plain: () => plain.newest(50),
    },
  ]
}
