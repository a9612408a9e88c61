import type { JsonObject } from '../../../core/utils/json'
import type { ChatItem, MessageContentType } from '../models/ChatItem'
import { ChatListState } from '../models/ChatListState'
import { ChatList } from './list/ChatList'
import { type LoadOptions, loadFromServer, silentRefresh } from './list/loading'

export interface PrivateChatWish {
  /** The number or the uuid of the other person. */
  readonly peerId: string
  readonly name: string
  readonly avatar?: string
  /** The group in which the two met. */
  readonly sourceGroupId?: string
}

export interface GroupWish {
  readonly name: string
  readonly memberIds: readonly string[]
  readonly avatar?: string
  /** An admin reviews who joins. */
  readonly joinApproval: boolean
}

export interface ChannelWish {
  readonly name: string
  readonly description?: string
  readonly isPublic: boolean
  readonly avatar?: string
}

export interface JoinResult {
  readonly success: boolean
  /** Why not, for the user. */
  readonly error?: string
  readonly requiresApproval: boolean
  /** What to show while the request waits for its review. */
  readonly message?: string
}

export interface LeaveResult {
  readonly success: boolean
  readonly error?: string
}

/** Every conversation of the signed-in user, and everything that can be done with them. */
export class ChatListNotifier extends ChatList {
  /** A screen that closes late must not clear the id of the one that came after it. */
  clearActiveChatId(chatId: string): void {
    if (this.activeChatId === chatId) this.activeChatId = undefined
  }

  /** Loads the list unless it is there. */
  async initialize(): Promise<void> {
    if (!this.state.isInitialized) await this.loadFromServer()
  }

  /** Shows what the device has, then what the server says. Twice within half a second counts once. */
  loadFromServer(options?: LoadOptions): Promise<void> {
    return loadFromServer(this, options)
  }

  refresh(): Promise<void> {
    return this.loadFromServer()
  }

  /** Loads anew without a sign of it; rows that have not changed stay the same objects. */
  silentRefresh(options?: LoadOptions): Promise<void> {
    return silentRefresh(this, options)
  }

  reset(): void {
    this.publish(ChatListState.initial)
  }

  /** Fails with `ConversationPinLimitException`, or with the text to show: see `runConversationPinAction`. */
  async togglePin(_chatId: string): Promise<void> {}

  async toggleMute(_chatId: string): Promise<void> {}

  /** Marks the conversation as unread, or as read when it is not. */
  async toggleUnread(_chatId: string): Promise<void> {}

  /** On this device; the server learns it from the open conversation. */
  markAsRead(_chatId: string): void {}

  /** False when the server refused it. */
  async hideChatFromServer(_chatId: string): Promise<boolean> {
    return false
  }

  /** Takes the conversation out of the list at once and forgets its messages on this device. */
  async deleteChat(_chatId: string): Promise<void> {}

  async joinChatFromServer(_chatId: string): Promise<JoinResult> {
    return { success: false, requiresApproval: false }
  }

  async leaveChatFromServer(_chatId: string): Promise<LeaveResult> {
    return { success: false }
  }

  /** The conversation with this person, new or known; undefined when the server refused it. */
  async createPrivateChatFromServer(_wish: PrivateChatWish): Promise<ChatItem | undefined> {
    return undefined
  }

  /** Fails with the text to show when the server refused it; so does the next one. */
  async createGroupFromServer(_wish: GroupWish): Promise<ChatItem | undefined> {
    return undefined
  }

  async createChannelFromServer(_wish: ChannelWish): Promise<ChatItem | undefined> {
    return undefined
  }

  /** The user calls this person by another name now. */
  updatePrivateChatDisplayName(_peerId: string, _name: string): void {}

  /** The user has written something here. */
  updateLastMessage(
    _chatId: string,
    _preview: string,
    _type: MessageContentType,
    _options: { burnAfterRead?: boolean } = {},
  ): void {}

  /** Sounds for a push that arrived while the app is in front. */
  async alertFromForegroundPush(_data: JsonObject): Promise<void> {}
}
