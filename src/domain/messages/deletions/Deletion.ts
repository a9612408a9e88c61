import type { ApiResponse } from '@/domain/api/ApiResponse'
import type { ChatService } from '@/domain/chatService/ChatService'

export type DeletingChats = Pick<
  ChatService,
  | 'deleteMessage'
  | 'revokeMessage'
  | 'hideChat'
  | 'clearChatHistory'
  | 'clearChatHistoryForBoth'
  | 'peekMessages'
>

/** How the server is told. The names are stored. */
const requests = {
  message: (chats, { chatId, messageId = '' }) => chats.deleteMessage(chatId, messageId),
  messageForAll: (chats, { chatId, messageId = '' }) => chats.revokeMessage(chatId, messageId),
  chat: (chats, { chatId }) => chats.hideChat(chatId),
  history: (chats, { chatId }) => chats.clearChatHistory(chatId),
  historyForBoth: (chats, { chatId }) => chats.clearChatHistoryForBoth(chatId),
} satisfies Record<string, (chats: DeletingChats, target: Target) => Promise<ApiResponse>>

interface Target {
  readonly chatId: string
  /** Unless the whole conversation is meant. */
  readonly messageId?: string
}

/** Where a conversation ends. */
export interface LastMessage {
  /** 0 when the device does not know it. */
  readonly seq: number
  /** Milliseconds since 1970, by the server's clock. */
  readonly time: number
}

/** Something that the user wants to be gone. */
export interface Deletion extends Target {
  readonly kind: keyof typeof requests
  /** Of a conversation, as the user knew it: what is written later stays. */
  readonly last?: LastMessage
}

export const Deletion = {
  request: (chats: DeletingChats, deletion: Deletion): Promise<ApiResponse> =>
    requests[deletion.kind](chats, deletion),

  /** Whether the conversation went on after it was deleted. */
  isBefore: ({ last }: Deletion, { seq, time }: LastMessage): boolean => {
    if (!last) return false
    return last.seq > 0 && seq > 0 ? seq > last.seq : time > last.time
  },

  toText: (deletion: Deletion): string => JSON.stringify(deletion),

  /** Nothing for what another version has written. */
  fromText: (text: string): Deletion[] => {
    const deletion: Deletion = JSON.parse(text)
    return Object.hasOwn(requests, deletion.kind) ? [deletion] : []
  },
}
