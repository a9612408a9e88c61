import type { Container } from '@/core/container/Container'
import { chatServiceProvider } from '@/domain/chatService/chatServiceProvider'
import { markStoredMessageFailed } from '@/domain/messages/offline/markStoredMessageFailed'
import type { OfflineMessage } from '@/domain/messages/offline/OfflineMessage'
import { OfflineMessageQueue } from '@/domain/messages/offline/OfflineMessageQueue'
import { sendQueuedMessage } from '@/domain/messages/offline/sendQueuedMessage'
import { accountProvider } from '@/domain/session/authServiceProvider'

/** Lets the queue send what the signed-in user wrote without a network. */
export function bindOfflineMessageQueue(container: Container): () => void {
  const queue = OfflineMessageQueue.instance
  queue.onSend = (message) => sendQueuedMessage(container.read(chatServiceProvider), message)
  queue.onMarkFailed = async (message) => {
    await showFailure(container, message)
    await markStoredMessageFailed(message)
  }
  return container.listen(accountProvider, (account) => queue.setAccount(account), {
    immediately: true,
  })
}

/** The list comes with the conversations' own code, which the sign-in page does without. */
async function showFailure(container: Container, { chatId, id }: OfflineMessage): Promise<void> {
  try {
    const { messageListProvider } = await import('@/domain/messages/messageListProvider')
    container.notifier(messageListProvider(chatId)).markQueuedMessageFailed(id)
  } catch (error) {
    console.debug('[App] Failed to update active offline message state:', error)
  }
}
