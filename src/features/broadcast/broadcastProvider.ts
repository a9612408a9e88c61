import { notifierProvider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { sendBroadcastText } from '@/domain/broadcast/sendBroadcastText'
import { chatServiceProvider } from '@/domain/chatService/chatServiceProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { BroadcastNotifier } from './BroadcastNotifier'

/** The message to many that is being made. A photo or video that did not reach all of them comes back. */
export const broadcastProvider = notifierProvider(
  (ref) =>
    new BroadcastNotifier({
      owner: ref.watch(accountProvider),
      api: ref.watch(apiClientProvider),
      settings: () => ref.read(systemSettingsServiceProvider).getSettings(),
      chats: ref.notifier(chatListProvider),
      messages: ref.read(chatServiceProvider),
      isContact: (key) => ref.read(contactListProvider).some(({ stableKey }) => stableKey === key),
      show: (chatId, message) =>
        void ref.notifier(messageListProvider(chatId)).acceptBroadcastMedia(message),
      isConnected: () => ref.read(webSocketServiceProvider) === 'connected',
      sendText: (contact, text) => sendBroadcastText(ref, contact, text),
    }),
  { releaseAfter: 0 },
)
