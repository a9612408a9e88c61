import { notifierProvider } from '../../container/provider'
import { accountProvider } from '../api/authServiceProvider'
import { webSocketServiceProvider } from '../socket/webSocketServiceProvider'
import { UserPresenceNotifier } from './UserPresenceNotifier'

export const userPresenceProvider = notifierProvider((ref) => {
  ref.watch(accountProvider)
  return new UserPresenceNotifier(ref.notifier(webSocketServiceProvider))
})
