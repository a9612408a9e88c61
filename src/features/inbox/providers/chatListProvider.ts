import { notifierProvider } from '../../../core/container/provider'
import {
  accountProvider,
  authServiceProvider,
} from '../../../core/services/api/authServiceProvider'
import { chatServiceProvider } from '../../../core/services/chat/chatServiceProvider'
import { webSocketServiceProvider } from '../../../core/services/socket/webSocketServiceProvider'
import { ChatListNotifier } from './ChatListNotifier'

/** The conversations of the signed-in user. Another account begins with an empty list. */
export const chatListProvider = notifierProvider(
  (ref) =>
    new ChatListNotifier({
      account: ref.watch(accountProvider),
      userId: ref.read(authServiceProvider).user?.id ?? '',
      chats: ref.read(chatServiceProvider),
      socket: ref.notifier(webSocketServiceProvider),
    }),
)
