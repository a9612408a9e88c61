import { notifierProvider } from '../../../core/container/provider'
import { accountProvider } from '../../../core/services/api/authServiceProvider'
import { ChatListNotifier } from './ChatListNotifier'

/** The conversations of the signed-in user. Another account begins with an empty list. */
export const chatListProvider = notifierProvider((ref) => {
  ref.watch(accountProvider)
  return new ChatListNotifier()
})
