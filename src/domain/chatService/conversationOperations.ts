import { Fields, isObject, readEach } from '@/core/utils/json'
import { path } from '@/core/utils/path'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { type ChatType, chatTypeCodes } from '@/domain/kinds/ChatType'
import { Chat } from './models/Chat'
import { UserChat } from './models/UserChat'

export interface NewChat {
  readonly name?: string
  readonly description?: string
  readonly memberIds?: readonly string[]
  /** The group from which a private conversation is started. */
  readonly sourceGroupId?: string
  readonly isPublic?: boolean
  /** Of a group: an admin reviews who joins. */
  readonly joinApproval?: boolean
  readonly avatar?: string
}

/** Only what is given changes. */
export interface ChatChanges {
  readonly name?: string
  readonly description?: string
  readonly avatar?: string
  readonly username?: string
  readonly isPublic?: boolean
  readonly joinApproval?: boolean
  readonly canSendMessage?: boolean
  readonly canSendMedia?: boolean
  readonly canSendLinks?: boolean
  readonly canAddMembers?: boolean
  readonly canPinMessages?: boolean
  readonly memberProtection?: boolean
  readonly memberConnectionsDisabled?: boolean
  readonly onlineCountHidden?: boolean
}

export interface ChatListResponse extends ApiResponse<readonly UserChat[]> {
  /** The server has more: keep the conversations that this list does not contain. */
  readonly partial?: true
}

interface ChatListWish {
  /** Only so many, those in which something was written last. */
  readonly newest?: number
  /** Gets the first page as soon as it is there, if there are more. */
  readonly receiveFirst?: (page: readonly UserChat[]) => void
  /** Each further page waits for it. */
  readonly beforeNext?: () => Promise<void>
}

const PAGE_SIZE = 100
const MAX_PAGES = 50

/** Whole conversations: the list, one of them, joining and leaving, my marks on it. */
export const conversationOperations = (api: ApiClient) => ({
  /** All my conversations, in the server's order. */
  async getChatList(wish: ChatListWish = {}): Promise<ChatListResponse> {
    const { newest, receiveFirst, beforeNext } = wish
    const rows: UserChat[] = []
    const success = { code: 0, message: 'success', data: rows }
    const pageSize = newest ?? PAGE_SIZE
    for (let page = 1; page <= MAX_PAGES; page++) {
      const query = { page, page_size: pageSize, include_self: 1 }
      const reply = await api.get('/chat/list', { query, read: listOf })
      const { code, data } = reply
      if (code !== 0 || !data) {
        return page === 1 ? { ...reply, data: undefined } : { ...success, partial: true }
      }
      rows.push(...readEach(data, (row) => new UserChat(row)))
      if (data.length < pageSize) return success
      if (newest) return { ...success, partial: true }
      if (page === 1) receiveFirst?.([...rows])
      await beforeNext?.()
    }
    return success
  },

  getChat: (chatId: string) => api.get(path`/chat/${chatId}`, { read: Chat.fromJson }),

  createChat: (type: ChatType, chat: NewChat = {}) =>
    api.post(
      '/chat/create',
      {
        type: chatTypeCodes[type],
        name: chat.name,
        description: chat.description,
        member_ids: chat.memberIds,
        source_group_id: chat.sourceGroupId,
        is_public: chat.isPublic ?? false,
        join_approval: type === 'group' ? (chat.joinApproval ?? false) : undefined,
        avatar: chat.avatar,
      },
      { read: Chat.fromJson },
    ),

  updateChat: (chatId: string, changes: ChatChanges) =>
    api.put(
      path`/chat/${chatId}`,
      {
        name: changes.name,
        description: changes.description,
        avatar: changes.avatar,
        username: changes.username,
        is_public: changes.isPublic,
        join_approval: changes.joinApproval,
        can_send_message: changes.canSendMessage,
        can_send_media: changes.canSendMedia,
        can_send_links: changes.canSendLinks,
        can_add_members: changes.canAddMembers,
        can_pin_messages: changes.canPinMessages,
        member_protection: changes.memberProtection,
        member_connections_disabled: changes.memberConnectionsDisabled,
        online_count_hidden: changes.onlineCountHidden,
      },
      { read: Chat.fromJson },
    ),

  /** `data` may hold `requires_approval` (the request waits for its review) and a `message`. */
  joinChat: (chatId: string) => api.post(path`/chat/${chatId}/join`),

  leaveChat: (chatId: string) => api.post(path`/chat/${chatId}/leave`),

  /** Ends a group or channel for everybody. */
  dissolveChat: (chatId: string) => api.delete(path`/chat/${chatId}`),

  /** Takes the conversation out of my list until something new is written. */
  hideChat: (chatId: string) => api.post(path`/chat/${chatId}/hide`),

  /** For me alone. */
  clearChatHistory: (chatId: string) => api.post(path`/chat/${chatId}/clear`),

  /** For both sides of a private conversation. */
  clearChatHistoryForBoth: (chatId: string) => api.post(path`/chat/${chatId}/clear-both`),

  /** My conversation with myself: `chat_id` or `uuid`, `name`, `avatar`. */
  ensureSelfChat: () =>
    api.post('/chat/self', undefined, { read: (data) => Fields.of(data).source }),

  /** Answers whether the conversation is pinned now. */
  async togglePin(chatId: string): Promise<ApiResponse<boolean>> {
    const { code, message, data } = await api.post(path`/chat/${chatId}/pin`)
    if (code !== 0) return { code, message }
    const isPinned = isObject(data) ? data.is_pinned : undefined
    return typeof isPinned === 'boolean'
      ? { code, message, data: isPinned }
      : { code: -1, message: '' }
  },

  /** Answers whether the conversation is muted now, if the server says so. */
  toggleMuteChat: (chatId: string) =>
    api.post(path`/chat/${chatId}/mute-chat`, undefined, {
      read: (data) => Fields.of(data).boolean('is_muted'),
    }),

  /** Answers the conversation's unread count now, if the server says so. */
  toggleUnread: (chatId: string) =>
    api.post(path`/chat/${chatId}/toggle-unread`, undefined, {
      read: (data) => Fields.of(data).integer('unread_count'),
    }),
})

const listOf = (data: unknown) => Fields.of(data).list('list') ?? []
