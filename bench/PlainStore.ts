import type { MessageModel } from '../src/domain/storage/models/MessageModel'
import { CHAT } from './message'

/** Messages with the indexes that the client needs, in bare IndexedDB. */
export class PlainStore {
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
