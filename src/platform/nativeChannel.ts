import { hasPlugin } from './shell'

const PLUGIN = 'NativeChannels'

type Arguments = Readonly<Record<string, unknown>>

/** A named road to the application's own native code. */
export interface NativeChannel {
  /** Answers nothing when the native side has no such method. */
  invoke(method: string, args?: Arguments): Promise<unknown>
  /** Events from the native side; what the listener returns goes back to it. */
  listen(event: string, listener: (payload: unknown) => unknown): () => void
}

/** What happens where there is no such native code, as in a browser, so that every screen works there. */
export type StandIn = Readonly<Record<string, (args: Arguments) => unknown>>

interface ChannelsPlugin {
  invoke(call: {
    channel: string
    method: string
    arguments: Arguments
  }): Promise<{ result: unknown }>
  reply(call: { id: string; result: unknown }): Promise<void>
  addListener(
    name: 'event',
    listener: (event: { id: string; channel: string; event: string; payload: unknown }) => void,
  ): Promise<{ remove(): Promise<void> }>
}

let loading: Promise<ChannelsPlugin> | undefined

function plugin(): Promise<ChannelsPlugin> {
  loading ??= import('@capacitor/core').then(({ registerPlugin }) => {
    const channels = registerPlugin<ChannelsPlugin>(PLUGIN)
    // The plug-in answers every property, `then` too: wrapped, it is not taken for a promise.
    return {
      invoke: (call) => channels.invoke(call),
      reply: (call) => channels.reply(call),
      addListener: (name, listener) => channels.addListener(name, listener),
    }
  })
  return loading
}

export function nativeChannel(channel: string, standIn: StandIn = {}): NativeChannel {
  // The shell may come after this file.
  const road = () => (hasPlugin(PLUGIN) ? shellChannel(channel) : standInChannel(standIn))
  return {
    invoke: (method, args) => road().invoke(method, args),
    listen: (event, listener) => road().listen(event, listener),
  }
}

function standInChannel(standIn: StandIn): NativeChannel {
  return {
    invoke: async (method, args = {}) => standIn[method]?.(args),
    listen: () => () => {},
  }
}

function shellChannel(channel: string): NativeChannel {
  return {
    async invoke(method, args = {}) {
      return (await (await plugin()).invoke({ channel, method, arguments: args })).result
    },
    listen(event, listener) {
      const handle = plugin().then((channels) =>
        channels.addListener('event', async (told) => {
          if (told.channel !== channel || told.event !== event) return
          await channels.reply({ id: told.id, result: await listener(told.payload) })
        }),
      )
      return () => void handle.then((entry) => entry.remove())
    },
  }
}
