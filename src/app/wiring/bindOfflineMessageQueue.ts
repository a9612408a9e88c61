import type { Container } from '../../core/container/Container'
import { accountProvider } from '../../core/services/api/authServiceProvider'
import { chatServiceProvider } from '../../core/services/chat/chatServiceProvider'
import { markStoredMessageFailed } from '../../core/services/storage/markStoredMessageFailed'
import type { OfflineMessage } from '../../core/services/storage/OfflineMessage'
import { OfflineMessageQueue } from '../../core/services/storage/OfflineMessageQueue'
import { sendQueuedMessage } from '../../core/services/storage/sendQueuedMessage'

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
    const { messageListProvider } = await import(
      '../../features/messages/providers/messageListProvider'
    )
    container.notifier(messageListProvider(chatId)).markQueuedMessageFailed(id)
  } catch (error) {
    console.debug('[App] Failed to update active offline message state:', error)
  }
}
