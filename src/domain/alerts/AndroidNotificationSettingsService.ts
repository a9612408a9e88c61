import { nativeChannel } from '@/platform/nativeChannel'
import type { SocketNotification } from './socketNotification'

const channel = nativeChannel('com.muv/settings')

/** The application's own native code for notifications. */
export const AndroidNotificationSettingsService = {
  /** Shows a message that came over the live connection; false when it was not shown. */
  async showSocketNotification(notification: SocketNotification): Promise<boolean> {
    try {
      return (await channel.invoke('showSocketNotification', { ...notification })) === true
    } catch {
      return false
    }
  },
}
