import { Notifier } from '@/core/container/Notifier'
import { notifierFamily } from '@/core/container/provider'
import type { MessageListNotifier } from '@/domain/messages/MessageListNotifier'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

/** Whether the server has told yet what was written last. */
export class FirstPageNotifier extends Notifier<'loading' | 'ready' | 'failed'> {
  constructor(private readonly messages: () => MessageListNotifier) {
    super('loading')
  }

  /** The conversation comes on screen. */
  open(): Promise<void> {
    const messages = this.messages()
    return this.follow(messages, messages.initialize())
  }

  load(): Promise<void> {
    const messages = this.messages()
    return this.follow(messages, messages.loadMessages())
  }

  private async follow(messages: MessageListNotifier, loading: Promise<void>): Promise<void> {
    if (this.state === 'failed') this.publish('loading')
    await loading
    this.publish(messages.loaded ? 'ready' : 'failed')
  }
}

export const firstPageProvider = notifierFamily(
  (ref, chatId: string) => {
    ref.watch(accountProvider)
    const firstPage = new FirstPageNotifier(() => ref.notifier(messageListProvider(chatId)))
    const loadAgain = () => {
      if (firstPage.state === 'failed') void firstPage.load()
    }
    ref.onDispose(ref.notifier(webSocketServiceProvider).on('reconnected', loadAgain))
    return firstPage
  },
  { releaseAfter: 0 },
)
