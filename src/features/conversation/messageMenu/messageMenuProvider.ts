import { Notifier } from '@/core/container/Notifier'
import { notifierFamily } from '@/core/container/provider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { hapticTick } from '@/platform/haptics'
import type { PressPoint } from '@/shared/utils/pressHandlers'

interface OpenMenu {
  readonly message: MessageItem
  readonly at: PressPoint
}

/** The message whose menu is open. */
export class MessageMenuNotifier extends Notifier<OpenMenu | undefined> {
  constructor() {
    super(undefined)
  }

  open(message: MessageItem, at: PressPoint): void {
    hapticTick('medium')
    this.publish({ message, at })
  }

  close(): void {
    this.publish(undefined)
  }
}

export const messageMenuProvider = notifierFamily(
  (_, _chatId: string) => new MessageMenuNotifier(),
  { releaseAfter: 0 },
)
