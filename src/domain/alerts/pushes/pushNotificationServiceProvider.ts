import { provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { BackgroundService } from '@/domain/background/BackgroundService'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { nativeChannel } from '@/platform/nativeChannel'
import { preferences } from '@/platform/preferences'
import { platformName } from '@/platform/shell'
import { PushNotificationService } from './PushNotificationService'

export const pushNotificationServiceProvider = provider(
  (ref) =>
    new PushNotificationService({
      api: ref.read(apiClientProvider),
      account: () => {
        const { status, user } = ref.read(authServiceProvider)
        return status === 'authenticated' && user ? user.uuid : ''
      },
      receivesPushes: platformName() === 'android',
      vendor: nativeChannel('com.muv/push_vendor'),
      firebase: nativeChannel('com.muv/firebase_messaging'),
      preferences,
      isReminderRunning: async () => (await BackgroundService.instance.status()).running,
    }),
)
