import { provider } from '@/core/container/provider'
import { chatServiceProvider } from '@/domain/chatService/chatServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { Deletions } from './Deletions'

/** What the signed-in user has deleted and the server has not confirmed. */
export const deletionsProvider = provider((ref) => {
  const deletions = new Deletions({
    account: ref.watch(accountProvider),
    chats: ref.read(chatServiceProvider),
  })
  // Only now do its events come, which take what has been deleted from the screen and from the device.
  const goOn = (state: string) => void (state === 'connected' && deletions.run())
  ref.listen(webSocketServiceProvider, goOn, { immediately: true })
  ref.onDispose(() => deletions.dispose())
  return deletions
})
