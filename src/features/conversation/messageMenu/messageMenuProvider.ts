import { Notifier } from '@/core/container/Notifier'
import { notifierFamily } from '@/core/container/provider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { hapticTick } from '@/platform/haptics'
import type { PressPoint } from '@/shared/utils/pressHandlers'

export interface OpenMenu {
  readonly message: MessageItem
  readonly at: PressPoint
  /** What had the focus when the keyboard opened the menu. */
  readonly focused: HTMLElement | undefined
}

/** The message whose menu is open. */
export class MessageMenuNotifier extends Notifier<OpenMenu | undefined> {
  constructor() {
    super(undefined)
  }

  open(message: MessageItem, at: PressPoint, focused?: HTMLElement): void {
    hapticTick('medium')
    this.publish({ message, at, focused })
  }

  close(): void {
    this.state?.focused?.focus()
    this.publish(undefined)
  }
}

export const messageMenuProvider = notifierFamily(
  (_, _chatId: string) => new MessageMenuNotifier(),
  { releaseAfter: 0 },
)
