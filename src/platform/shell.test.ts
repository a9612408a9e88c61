import { expect, test, vi } from 'vitest'

type Call = (options: { key: string; value: string; prefixedKey: string; data: string }) => unknown

const stored = new Map<string, string>()
const minimizeApp = vi.fn()
const events = new Map<string, () => void>()

/** What the native side offers, by plug-in and method. */
const plugins: Record<string, Record<string, Call>> = {
  Preferences: {
    get: ({ key }) => ({ value: stored.get(key) ?? null }),
    set: ({ key, value }) => void stored.set(key, value),
  },
  SecureStorage: {
    internalGetItem: ({ prefixedKey }) => ({ data: stored.get(prefixedKey) ?? null }),
    internalSetItem: ({ prefixedKey, data }) => void stored.set(prefixedKey, data),
  },
  App: { minimizeApp },
  Network: { getStatus: () => ({ connected: true, connectionType: 'cellular' }) },
}

vi.stubGlobal('androidBridge', {})
vi.stubGlobal('Capacitor', {
  isNativePlatform: () => true,
  PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [
      { name: 'addListener', rtype: 'callback' },
      ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
    ],
  })),
  nativePromise: async (plugin: string, method: string, options: Parameters<Call>[0]) =>
    plugins[plugin]?.[method]?.(options),
  nativeCallback: async (
    _plugin: string,
    _method: string,
    { eventName }: { eventName: string },
    listener: () => void,
  ) => {
    events.set(eventName, listener)
  },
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
  const press = await vi.waitUntil(() => events.get('backButton'))
  press()
  await new Promise((done) => setTimeout(done))
  expect(minimizeApp).not.toHaveBeenCalled()
  press()
  await vi.waitFor(() => expect(minimizeApp).toHaveBeenCalledOnce())
})
