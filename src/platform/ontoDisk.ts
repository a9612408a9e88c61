import { keyValueStore } from './KeyValueStore'

const store = keyValueStore('files')
const KEY = 'passing'

let lastTurn: Promise<unknown> = Promise.resolve()

/**
 * The same bytes, but on the disk, where they stay until nobody holds them any more. Engines keep the blobs that
 * a page makes in memory, up to gigabytes. Without room on the disk, nothing changes.
 */
export function ontoDisk(bytes: Blob): Promise<Blob> {
  // One after another: all of them pass through the same row.
  const turn = lastTurn.then(() => passThrough(bytes)).catch(() => bytes)
  lastTurn = turn
  return turn
}

async function passThrough(bytes: Blob): Promise<Blob> {
  await store.set(KEY, bytes)
  const kept = (await store.get(KEY)) as Blob
  await store.remove(KEY)
  // Some engine may take the bytes away with their row.
  await kept.slice(0, 1).arrayBuffer()
  return kept
}
