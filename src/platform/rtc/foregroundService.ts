import { nativeChannel } from '../nativeChannel'
import { RtcFailure } from './RtcDriver'

const channel = nativeChannel('com.muv/rtc_foreground')

/** Android silences a client that nobody sees, unless a service of its own tells that it is talking. */
export const foregroundService = {
  async start(video: boolean): Promise<void> {
    await channel.invoke('start', { video }).catch((cause) => {
      throw new RtcFailure('fgs', cause?.code ?? 'start', { cause })
    })
  },

  async stop(): Promise<void> {
    await channel.invoke('stop').catch((error) => {
      console.debug('[RTC] The foreground service does not stop:', error)
    })
  },
}
