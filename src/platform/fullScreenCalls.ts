import { nativeChannel } from './nativeChannel'

const channel = nativeChannel('com.muv/call_screen')

/** Whether a call may cover the locked screen, which Android leaves to the user. */
export const fullScreenCalls = {
  areAllowed: async () => (await channel.invoke('mayFillScreen')) === true,
  ask: async () => void (await channel.invoke('askToFillScreen')),
}
