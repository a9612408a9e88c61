import { vi } from 'vitest'

/** The database stores no blobs, as in a private window of WebKit, until the mocks are restored. */
export function refuseBlobs(): void {
  const { put } = IDBObjectStore.prototype
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this, value, key) {
    const holdsBlob = Object.values(Object(value)).some((member) => member instanceof Blob)
    if (holdsBlob) throw new DOMException('Error preparing Blob/File data', 'UnknownError')
    return put.call(this, value, key)
  })
}
