import { LocalStoreService } from '../src/core/services/storage/LocalStoreService'
import { MessageModel } from '../src/core/services/storage/models/MessageModel'
import type { Comparison } from './compare'

const CHAT = 'b7a51d0e-52a4-4a53-8a0c-7c1f0b8f3c11'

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

function message(index: number): MessageModel {
  const isOutgoing = index % 3 === 0
  return new MessageModel({
    id: crypto.randomUUID(),
    chatId: CHAT,
    senderId: isOutgoing ? 'a4f9e6f2-0b5c-4e0e-9a53-51d4f9a1b0aa' : CHAT,
    senderName: isOutgoing ? 'Ann' : '小明',
    senderAvatar: '/uploads/avatars/4f9e6f20b5c.jpg',
    content:
      index % 2 === 0 ? `See you at ${index % 24}:00, by the river` : `明天${index}点见，好吗？`,
    seq: index + 1,
    isOutgoing,
    status: 'read',
    isRead: true,
    createdAt: new Date(1_700_000_000_000 + index * 60_000),
  })
}

class PlainStore {
  private constructor(private readonly database: IDBDatabase) {}

  static async open(): Promise<PlainStore> {
    const request = indexedDB.open('bench-plain', 1)
    request.onupgradeneeded = () => {
      const store = request.result.createObjectStore('messages', { keyPath: 'id' })
      store.createIndex('chat', ['chatId', 'createdAt'])
      store.createIndex('senderId', 'senderId')
      store.createIndex('createdAt', 'createdAt')
    }
    return new PlainStore(await answerOf(request))
  }

  async put(rows: readonly MessageModel[]): Promise<void> {
    const transaction = this.database.transaction('messages', 'readwrite', {
      durability: 'relaxed',
    })
    const store = transaction.objectStore('messages')
    for (const row of rows) store.put({ ...row })
    await new Promise((resolve) => {
      transaction.oncomplete = resolve
    })
  }

  /** Backwards, the engine only gives one row at a time. */
  async newest(limit: number): Promise<unknown[]> {
    const range = IDBKeyRange.bound([CHAT, new Date(0)], [CHAT, new Date(2 ** 42)])
    const index = this.database.transaction('messages').objectStore('messages').index('chat')
    if (limit >= 10_000) return answerOf(index.getAll(range))
    return new Promise((resolve) => {
      const found: unknown[] = []
      const request = index.openCursor(range, 'prev')
      request.onsuccess = () => {
        const cursor = request.result
        if (!cursor || found.push(cursor.value) === limit) resolve(found)
        else cursor.continue()
      }
    })
  }
}

function answerOf<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}
