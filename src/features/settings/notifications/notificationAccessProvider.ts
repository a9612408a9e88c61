import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { AndroidNotificationSettingsService } from '@/domain/alerts/AndroidNotificationSettingsService'
import {
  type BackgroundReminderStatus,
  BackgroundService,
} from '@/domain/background/BackgroundService'
import { lifecycle } from '@/platform/lifecycle'
import {
  type NotificationPermission,
  onNotificationPermission,
} from '@/platform/notificationPermission'

/** What the system or the browser lets the client do; empty until it is known. */
interface NotificationAccess {
  readonly permission?: NotificationPermission
  readonly background?: BackgroundReminderStatus
}

class NotificationAccessNotifier extends Notifier<NotificationAccess> {
  constructor() {
    super({})
    void this.refresh()
  }

  async refresh(): Promise<void> {
    try {
      const [permission, background] = await Promise.all([
        AndroidNotificationSettingsService.status(),
        BackgroundService.instance.status(),
      ])
      this.publish({ permission, background })
    } catch (error) {
      console.debug('[Settings] Notification access not read:', error)
    }
  }
}

/** Follows what the user changes in the settings of the system or the browser. */
export const notificationAccessProvider = notifierProvider(
  (ref) => {
    const access = new NotificationAccessNotifier()
    const refresh = () => void access.refresh()
    ref.onDispose(lifecycle.listen((state) => state === 'resumed' && refresh()))
    ref.onDispose(BackgroundService.instance.listen(refresh))
    ref.onDispose(onNotificationPermission(refresh))
    return access
  },
  { releaseAfter: 0 },
)
