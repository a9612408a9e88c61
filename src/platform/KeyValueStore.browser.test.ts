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
