import type { ChatItem } from './ChatItem'

type Derived = 'allChats' | 'unreadTotal' | 'copyWith' | 'latestPrivateChat'

export type ChatListChanges = Partial<Omit<ChatListState, Derived>>

/** The whole conversation list. Every change is a new state with new lists. */
export class ChatListState {
  static readonly initial = new ChatListState()

  /** In display order, as `regularChats`, which holds all others. */
  readonly pinnedChats: readonly ChatItem[] = []
  readonly regularChats: readonly ChatItem[] = []
  /** By chat id, the line that stands in place of the preview while somebody types. */
  readonly typingByChat: Readonly<Record<string, string>> = {}
  readonly isLoading: boolean = false
  /** A load that the user did not ask for. */
  readonly isSilentLoading: boolean = false
  /** Why the last load failed, in the user's language. */
  readonly error?: string
  /** There are rows from the cache, or the server has been asked. */
  readonly isInitialized: boolean = false

  constructor(given: ChatListChanges = {}) {
    Object.assign(this, given)
  }

  get allChats(): readonly ChatItem[] {
    return [...this.pinnedChats, ...this.regularChats]
  }

  /** Muted conversations count too. */
  get unreadTotal(): number {
    return this.allChats.reduce((total, row) => total + Math.max(0, row.unreadCount), 0)
  }

  copyWith(changes: ChatListChanges): ChatListState {
    return new ChatListState({ ...this, ...changes })
  }

  /** The private conversation with this person in which something was written last. */
  latestPrivateChat(peerId: string): ChatItem | undefined {
    const [first, ...others] = this.allChats.filter((row) => row.isWith(peerId))
    return others.reduce(
      (latest, row) => (latest && row.lastActivity <= latest.lastActivity ? latest : row),
      first,
    )
  }
}
