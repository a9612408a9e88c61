const DATABASE = 'brindo-device'
const STORES = ['preferences', 'secrets', 'files'] as const

/** Small values of the device, outside the cache that sign-out empties. */
export interface KeyValueStore {
  get(key: string): Promise<unknown>
  set(key: string, value: unknown): Promise<void>
  remove(key: string): Promise<void>
  keys(): Promise<string[]>
}

export function keyValueStore(name: (typeof STORES)[number]): KeyValueStore {
  return globalThis.indexedDB ? new BrowserStore(name) : new MemoryStore()
}

/** Stands in where there is no IndexedDB, as in tests that run in Node.js. */
class MemoryStore implements KeyValueStore {
  private readonly values = new Map<string, unknown>()

  async get(key: string): Promise<unknown> {
    return this.values.get(key)
  }

  async set(key: string, value: unknown): Promise<void> {
    this.values.set(key, structuredClone(value))
  }

  async remove(key: string): Promise<void> {
    this.values.delete(key)
  }

  async keys(): Promise<string[]> {
    return [...this.values.keys()]
  }
}

class BrowserStore implements KeyValueStore {
  constructor(private readonly name: string) {}

  get(key: string): Promise<unknown> {
    return this.run('readonly', (store) => store.get(key))
  }

  async set(key: string, value: unknown): Promise<void> {
    await this.run('readwrite', (store) => store.put(value, key))
  }

  async remove(key: string): Promise<void> {
    await this.run('readwrite', (store) => store.delete(key))
  }

  async keys(): Promise<string[]> {
    return (await this.run('readonly', (store) => store.getAllKeys())).map(String)
  }

  private async run<T>(
    mode: IDBTransactionMode,
    act: (store: IDBObjectStore) => IDBRequest<T>,
  ): Promise<T> {
    const database = await openDatabase()
    return new Promise((resolve, reject) => {
      const transaction = database.transaction(this.name, mode)
      const request = act(transaction.objectStore(this.name))
      transaction.oncomplete = () => resolve(request.result)
      transaction.onabort = () => reject(transaction.error ?? new Error('The value was not stored'))
    })
  }
}

let opening: Promise<IDBDatabase> | undefined

function openDatabase(): Promise<IDBDatabase> {
  opening ??= new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1)
    request.onupgradeneeded = () => {
      for (const name of STORES) request.result.createObjectStore(name)
    }
    request.onsuccess = () => {
      const database = request.result
      database.onclose = () => {
        opening = undefined
      }
      resolve(database)
    }
    request.onerror = () => {
      opening = undefined
      reject(request.error)
    }
  })
  return opening
}
