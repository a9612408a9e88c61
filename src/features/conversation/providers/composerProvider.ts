import { Notifier } from '../../../core/container/Notifier'
import { notifierFamily } from '../../../core/container/provider'
import { accountProvider } from '../../../core/services/api/authServiceProvider'

export interface ComposerState {
  readonly text: string
}

/** What the user is writing in this conversation. */
export class ComposerNotifier extends Notifier<ComposerState> {
  constructor() {
    super({ text: '' })
  }

  write(text: string): void {
    this.publish({ ...this.state, text })
  }

  /** Writes "@name" where the cursor is. */
  mentionUser(_userId: string, displayName: string): void {
    this.write(`${this.state.text}@${displayName} `)
  }

  /** The user has touched the messages: what covers them goes. */
  dismissKeyboardAndEmoji(): void {}
}

export const composerProvider = notifierFamily(
  (ref, _chatId: string) => {
    ref.watch(accountProvider)
    return new ComposerNotifier()
  },
  { releaseAfter: 0 },
)
