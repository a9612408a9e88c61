import { nativeChannel } from './nativeChannel'
import { isNative } from './shell'

/** Where the sound of a call comes out. */
export type AudioRouteType =
  'speakerPhone' | 'earpiece' | 'wiredHeadset' | 'bluetoothHeadset' | 'soundCard'

export interface CallSpeaker {
  /** No web page can: what it plays comes out where the system wants. */
  canChoose(): boolean
  /** The loudspeaker, or else the earpiece. */
  setLoud(isLoud: boolean): Promise<void>
  route(): Promise<AudioRouteType | undefined>
  listen(listener: (route: AudioRouteType) => void): () => void
  /** Other sounds come out as usual again. */
  release(): Promise<void>
}

const channel = nativeChannel('com.muv/call_audio')

const routes: readonly unknown[] = [
  'speakerPhone',
  'earpiece',
  'wiredHeadset',
  'bluetoothHeadset',
  'soundCard',
]
const isRoute = (value: unknown): value is AudioRouteType => routes.includes(value)

export const callSpeaker: CallSpeaker = {
  canChoose: isNative,
  setLoud: async (isLoud) => void (await channel.invoke('setLoud', { isLoud })),
  async route() {
    const route = await channel.invoke('route')
    return isRoute(route) ? route : undefined
  },
  listen: (listener) => channel.listen('route', (route) => isRoute(route) && listener(route)),
  release: async () => void (await channel.invoke('release')),
}
