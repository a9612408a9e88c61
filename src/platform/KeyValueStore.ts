import { readBlobs, writeBlobs } from './rowsWithBlobs'
import { writeWithRoom } from './storageRoom'

export const DATABASE = 'brindo-device'
const VERSION = 2
const STORES = ['preferences', 'secrets', 'files', 'avatarCache'] as const

/** Small values of the device, outside the cache that sign-out empties. */
export interface KeyValueStore {
  get(key: string): Promise<unknown>
  set(key: string, value: unknown): Promise<void>
  /** Reads, changes and writes in one step, whatever other windows write at the same time. */
  change(key: string, change: (value: unknown) => unknown): Promise<void>
  remove(key: string): Promise<void>
  keys(): Promise<string[]>
}

/** Can also be read or emptied as a whole, which is far faster than value by value. */
export interface WholeStore extends KeyValueStore {
  values(): Promise<unknown[]>
  clear(): Promise<void>
}

export function keyValueStore(name: (typeof STORES)[number]): WholeStore {
  return globalThis.indexedDB ? new BrowserStore(name) : new MemoryStore()
}

/** Stands in where there is no IndexedDB, as in tests that run in Node.js. */
class MemoryStore implements WholeStore {
  private readonly map = new Map<string, unknown>()

  async get(key: string): Promise<unknown> {
    return this.map.get(key)
  }

  async set(key: string, value: unknown): Promise<void> {
    this.map.set(key, structuredClone(value))
  }

  async change(key: string, change: (value: unknown) => unknown): Promise<void> {
    this.map.set(key, structuredClone(change(this.map.get(key))))
  }

  async remove(key: string): Promise<void> {
    this.map.delete(key)
  }

  async keys(): Promise<string[]> {
    return [...this.map.keys()]
  }

  async values(): Promise<unknown[]> {
    return [...this.map.values()]
  }

  async clear(): Promise<void> {
    this.map.clear()
  }
}

class BrowserStore implements WholeStore {
  constructor(private readonly name: string) {}

  async get(key: string): Promise<unknown> {
    return readBlobs(await this.run('readonly', (store) => store.get(key)))
  }

  set(key: string, value: unknown): Promise<void> {
    return writeBlobs(value, (row) => this.run('readwrite', (store) => store.put(row, key)))
  }

  async change(key: string, change: (value: unknown) => unknown): Promise<void> {
    await this.run('readwrite', (store) => {
      const reading = store.get(key)
      reading.onsuccess = () => store.put(change(reading.result), key)
      return reading
    })
  }

  async remove(key: string): Promise<void> {
    await this.run('readwrite', (store) => store.delete(key))
  }

  async keys(): Promise<string[]> {
    return (await this.run('readonly', (store) => store.getAllKeys())).map(String)
  }

  async values(): Promise<unknown[]> {
    return (await this.run('readonly', (store) => store.getAll())).map(readBlobs)
  }

  async clear(): Promise<void> {
    await this.run('readwrite', (store) => store.clear())
  }

  private run<T>(
    mode: IDBTransactionMode,
    act: (store: IDBObjectStore) => IDBRequest<T>,
  ): Promise<T> {
    return writeWithRoom(async () => {
      const database = await openDatabase()
      return new Promise((resolve, reject) => {
        const transaction = database.transaction(this.name, mode)
        const request = act(transaction.objectStore(this.name))
        const fail = () => reject(transaction.error ?? new Error('The value was not stored'))
        transaction.oncomplete = () => resolve(request.result)
        transaction.onabort = fail
      })
    })
  }
}

let opening: Promise<IDBDatabase> | undefined

function openDatabase(): Promise<IDBDatabase> {
  opening ??= connect(VERSION)
    .catch((error) => {
      // A newer client runs in another window: its database has all stores of this one.
      if (error.name === 'VersionError') return connect()
      throw error
    })
    .catch((error) => {
      opening = undefined
      throw error
    })
  return opening
}

function connect(version?: number): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, version)
    request.onupgradeneeded = () => {
      const { result } = request
      const missing = STORES.filter((name) => !result.objectStoreNames.contains(name))
      for (const name of missing) result.createObjectStore(name)
    }
    request.onsuccess = () => {
      const database = request.result
      database.onclose = () => {
        opening = undefined
      }
      // Another window runs a newer client, which waits for this connection to end.
      database.onversionchange = () => {
        database.close()
        opening = undefined
      }
      resolve(database)
    }
    request.onerror = () => reject(request.error)
  })
}
