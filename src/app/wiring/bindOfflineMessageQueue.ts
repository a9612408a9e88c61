import type { Container } from '@/core/container/Container'
import { chatServiceProvider } from '@/domain/chatService/chatServiceProvider'
import { OfflineMessageQueue } from '@/domain/messages/offline/OfflineMessageQueue'
import { sendQueuedMessage } from '@/domain/messages/offline/sendQueuedMessage'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

/** Lets the queue send what the signed-in user wrote without a network. */
export function bindOfflineMessageQueue(container: Container): () => void {
  const queue = OfflineMessageQueue.instance
  queue.onSend = (message) => sendQueuedMessage(container.read(chatServiceProvider), message)
  const stops = [
    queue.outcomes.add(async (outcome) => {
      // It comes with the conversations' own code, which the sign-in page does without.
      const { storeOutcome } = await import('@/domain/messages/offline/storeOutcome')
      await storeOutcome(outcome)
    }),
    container.listen(accountProvider, (account) => queue.setAccount(account), {
      immediately: true,
    }),
    // The device had a network all the time, but the server may have been out of reach.
    container.listen(webSocketServiceProvider, (state) => {
      if (state === 'connected') void queue.processQueue()
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
