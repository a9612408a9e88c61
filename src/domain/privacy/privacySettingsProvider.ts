import { notifierProvider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { preferences } from '@/platform/preferences'
import { PrivacySettingsService } from './PrivacySettingsService'

export const privacySettingsProvider = notifierProvider(
  (ref) =>
    new PrivacySettingsService({
      account: ref.watch(accountProvider),
      api: ref.read(apiClientProvider),
      socket: ref.notifier(webSocketServiceProvider),
      store: preferences,
      keepAlive: () => ref.keepAlive(),
    }),
  { releaseAfter: 0 },
)
