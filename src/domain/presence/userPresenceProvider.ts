import { notifierProvider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { UserPresenceNotifier } from './UserPresenceNotifier'

export const userPresenceProvider = notifierProvider((ref) => {
  ref.watch(accountProvider)
  return new UserPresenceNotifier(ref.notifier(webSocketServiceProvider))
})
