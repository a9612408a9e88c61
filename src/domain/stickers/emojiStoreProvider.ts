import { notifierProvider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { EmojiMemory } from './EmojiMemory'
import { EmojiStoreService } from './EmojiStoreService'

/** What the signed-in user has gathered for the emoji panel. Whoever shows it calls `load`. */
export const emojiStoreProvider = notifierProvider((ref) => {
  const account = ref.watch(accountProvider)
  const store = new EmojiStoreService(ref.watch(apiClientProvider), new EmojiMemory(account))
  const socket = ref.notifier(webSocketServiceProvider)
  ref.onDispose(socket.on('reconnected', () => void store.load()))
  return store
})
