import { expect, test, vi } from 'vitest'
import { fakeShell } from '@/testing/fakeShell'

const stored = new Map<string, string>()
const minimizeApp = vi.fn()

const tell = fakeShell('android', {
  Preferences: {
    get: ({ key = '' }) => ({ value: stored.get(key) ?? null }),
    set: ({ key = '', value = '' }) => void stored.set(key, value),
  },
  SecureStorage: {
    internalGetItem: ({ prefixedKey = '' }) => ({ data: stored.get(prefixedKey) ?? null }),
    internalSetItem: ({ prefixedKey = '', data = '' }) => void stored.set(prefixedKey, data),
  },
  Network: { getStatus: () => ({ connected: true, connectionType: 'cellular' }) },
  App: { minimizeApp },
})

test('the stores and the network of the phone answer through the plug-ins', async () => {
  const { preferences } = await import('./preferences')
  await preferences.changeTexts('list', (texts) => [...texts, 'a'])
  expect(await preferences.texts('list')).toEqual(['a'])

  const { secrets } = await import('./secrets')
  expect(await secrets.get('token')).toBeUndefined()
  await secrets.set('token', 'abc')
  expect(await secrets.get('token')).toBe('abc')

  const { connectivity } = await import('./connectivity')
  expect(await connectivity.current()).toBe('mobile')
})

test('the back button closes pages, and the client leaves the screen after the last one', async () => {
  const { onBackButton } = await import('./backButton')
  const pages = ['chat']
  onBackButton(() => pages.pop() !== undefined)
  await tell('backButton')
  expect(pages).toEqual([])
  expect(minimizeApp).not.toHaveBeenCalled()
  await tell('backButton')
  await vi.waitFor(() => expect(minimizeApp).toHaveBeenCalledOnce())
})
