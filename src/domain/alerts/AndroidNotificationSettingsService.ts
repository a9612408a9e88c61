import { nativeChannel } from '@/platform/nativeChannel'
import {
  askForNotifications,
  type NotificationPermission,
  notificationPermission,
} from '@/platform/notificationPermission'
import { openAppSettings } from '@/platform/openAppSettings'
import { preferences } from '@/platform/preferences'
import type { SocketNotification } from './socketNotification'

const ASKED = 'android.notification.asked'

const channel = nativeChannel('com.muv/settings', {
  notificationPermission,
  requestNotificationPermission: askForNotifications,
})

/** How Android names its answers. Notifications that are allowed in part are allowed. */
const answers: ReadonlyMap<unknown, NotificationPermission> = new Map([
  ['limited', 'granted'],
  ['provisional', 'granted'],
  ['restricted', 'blocked'],
  ['permanentlyDenied', 'blocked'],
])

const isPermission = (value: unknown): value is NotificationPermission =>
  value === 'granted' || value === 'denied' || value === 'blocked' || value === 'unsupported'

/** Whether the system shows notifications, and where the user decides it. */
export const AndroidNotificationSettingsService = {
  async status(): Promise<NotificationPermission> {
    const answer = await channel.invoke('notificationPermission')
    return answers.get(answer) ?? (isPermission(answer) ? answer : 'denied')
  },

  /** Call it within a tap. True when notifications are allowed now. */
  async request(): Promise<boolean> {
    const isGranted = await succeeds('requestNotificationPermission')
    // Without room for it on the device, the question comes once more.
    await preferences.set(ASKED, true).catch(() => {})
    return isGranted || (await this.status()) === 'granted'
  },

  /** Nobody is asked twice without wanting it: the settings page has the question, too. */
  wasRequested: async (): Promise<boolean> => (await preferences.boolean(ASKED)) === true,

  async open(): Promise<void> {
    if (!(await succeeds('openNotificationSettings'))) await openAppSettings()
  },

  /** Where the user sets how the system announces messages or calls. */
  async openChannel({ calls }: { calls: boolean }): Promise<void> {
    if (!(await succeeds('openNotificationChannelSettings', { calls }))) await this.open()
  },

  /** Shows a message that came over the live connection; false when it was not shown. */
  showSocketNotification: (notification: SocketNotification): Promise<boolean> =>
    succeeds('showSocketNotification', { ...notification }),
}

async function succeeds(method: string, args?: Readonly<Record<string, unknown>>) {
  try {
    return (await channel.invoke(method, args)) === true
  } catch {
    return false
  }
}
