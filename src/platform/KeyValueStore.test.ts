import { expect, onTestFinished, test, vi } from 'vitest'

test.each([
  [
    'refuses to open',
    () => {
      throw new Error('The operation is insecure')
    },
  ],
  ['never answers', () => ({})],
])(
  'where the storage %s, values last as long as the page, and no receipt is given',
  async (_, open) => {
    vi.useFakeTimers()
    vi.stubGlobal('indexedDB', { open })
    vi.resetModules()
    onTestFinished(() => {
      vi.useRealTimers()
      vi.unstubAllGlobals()
    })
    const { keyValueStore } = await import('./KeyValueStore')
    const store = keyValueStore('preferences')
    const stored = store.set('name', 'Ann')
    await vi.advanceTimersByTimeAsync(10_000)
    await stored
    expect(await store.get('name')).toBe('Ann')
    await expect(store.reserve('pay.', 'pay.1')).rejects.toThrow()
  },
)
