import { expect, test } from 'vitest'
import { DATABASE, keyValueStore } from './KeyValueStore'

/** What another window does that runs a newer client. */
function upgrade(): Promise<void> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1_000)
    request.onsuccess = () => resolve(request.result.close())
    request.onerror = () => reject(request.error)
  })
}

test('values stay at hand while a newer client runs in another window', async () => {
  const store = keyValueStore('preferences')
  await store.set('name', 'Ann')
  await upgrade()
  expect(await store.get('name')).toBe('Ann')
})

test('of keys that begin alike, only one can be reserved', async () => {
  const store = keyValueStore('preferences')
  const reserved = await Promise.all(
    ['a.1', 'a.2', 'a.1', 'b.1'].map((key) => store.reserve(`${key[0]}.`, key)),
  )
  expect(reserved).toEqual(['new', 'taken', 'again', 'new'])
  await store.remove('a.1')
  expect(await store.reserve('a.', 'a.2')).toBe('new')
})
