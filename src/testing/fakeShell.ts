import { vi } from 'vitest'

type Method = (options: Record<string, string>) => unknown

/**
 * Puts a native shell around the client, with what these plug-ins answer. Call it before anything of
 * `platform/` is loaded. Answers how to tell an event of a plug-in, once somebody listens for it.
 */
export function fakeShell(
  platform: 'android' | 'ios',
  plugins: Record<string, Record<string, Method>>,
): (event: string, news?: unknown) => Promise<void> {
  const listeners = new Map<string, (news: unknown) => void>()
  vi.stubGlobal('androidBridge', platform === 'android' ? {} : undefined)
  vi.stubGlobal('webkit', platform === 'ios' ? { messageHandlers: { bridge: {} } } : undefined)
  vi.stubGlobal('Capacitor', {
    isNativePlatform: () => true,
    getPlatform: () => platform,
    isPluginAvailable: (name: string) => name in plugins,
    // Every client asks the shell whether it is in front.
    PluginHeaders: Object.entries({ App: {}, ...plugins }).map(([name, methods]) => ({
      name,
      methods: [
        { name: 'addListener', rtype: 'callback' },
        ...['removeListener', ...Object.keys(methods)].map((name) => ({ name, rtype: 'promise' })),
      ],
    })),
    nativePromise: async (plugin: string, method: string, options: Record<string, string>) =>
      plugins[plugin]?.[method]?.(options),
    nativeCallback: async (
      _plugin: string,
      _method: string,
      { eventName }: { eventName: string },
      listener: (news: unknown) => void,
    ) => {
      listeners.set(eventName, listener)
    },
  })
  return async (event, news) => {
    const tell = await vi.waitUntil(() => listeners.get(event))
    tell(news)
  }
}
