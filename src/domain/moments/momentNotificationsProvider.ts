import { notifierProvider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { preferences } from '@/platform/preferences'
import { MomentNotifications } from './MomentNotifications'

/** For the feed, which tells how many are new, and the page that lists them. */
export const momentNotificationsProvider = notifierProvider(
  (ref) =>
    new MomentNotifications({
      api: ref.watch(apiClientProvider),
      socket: ref.notifier(webSocketServiceProvider),
      store: preferences,
      account: ref.watch(accountProvider),
    }),
)
