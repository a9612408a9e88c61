import type { Container } from '../../core/container/Container'
import { accountProvider } from '../../core/services/api/authServiceProvider'
import { chatServiceProvider } from '../../core/services/chat/chatServiceProvider'
import { markStoredMessageFailed } from '../../core/services/storage/markStoredMessageFailed'
import type { OfflineMessage } from '../../core/services/storage/OfflineMessage'
import { OfflineMessageQueue } from '../../core/services/storage/OfflineMessageQueue'
import { sendQueuedMessage } from '../../core/services/storage/sendQueuedMessage'
import { messageListProvider } from '../../features/messages/providers/messageListProvider'

/** Lets the queue send what the signed-in user wrote without a network. */
export function bindOfflineMessageQueue(container: Container): () => void {
  const queue = OfflineMessageQueue.instance
  queue.onSend = (message) => sendQueuedMessage(container.read(chatServiceProvider), message)
  queue.onMarkFailed = async (message) => {
    showFailure(container, message)
    await markStoredMessageFailed(message)
  }
  return container.listen(accountProvider, (account) => queue.setAccount(account), {
    immediately: true,
  })
}

function showFailure(container: Container, { chatId, id }: OfflineMessage): void {
  try {
    container.notifier(messageListProvider(chatId)).markQueuedMessageFailed(id)
  } catch (error) {
    console.debug('[App] Failed to update active offline message state:', error)
  }
}
