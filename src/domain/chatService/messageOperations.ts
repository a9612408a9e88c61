import { Fields, isObject, type JsonObject } from '@/core/utils/json'
import { path } from '@/core/utils/path'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import type { MessageReader } from './MessageReader'
import { Message } from './models/Message'
import { withList } from './withList'

/** How many messages a page holds as long as there are more. */
export const MESSAGE_PAGE = 30

/** Pictures and videos beyond a message, for who leafs through them. */
export interface MediaWindow {
  readonly messages: readonly Message[]
  /** Where the next window begins; 0 at the end. */
  readonly next: number
}

/** Reads the messages of a conversation, and changes what is known about one of them. */
export const messageOperations = (api: ApiClient, reader: MessageReader) => ({
  /** The newest messages, or those before one. */
  async getMessages(
    chatId: string,
    beforeSeq?: number,
    limit = MESSAGE_PAGE,
  ): Promise<ApiResponse<readonly Message[]>> {
    const query = {
      include_pending_wallet: beforeSeq === undefined ? 1 : undefined,
      chat_id: chatId,
      before_seq: beforeSeq,
      limit,
    }
    const { data, ...reply } = await api.get('/message/list', { query, read: listOf })
    return withList({ ...reply, data: data && (await reader.readAll(data)) })
  },

  /** The last few messages, for a look at the conversation from outside. */
  async peekMessages(chatId: string, limit: number): Promise<ApiResponse<readonly Message[]>> {
    const query = { chat_id: chatId, limit }
    const { data, ...reply } = await api.get('/message/list', { query, read: listOf })
    return withList({ ...reply, data: data && (await reader.readAll(data)) })
  },

  /** Everything after the last message that is known. */
  async syncMessages(chatId: string, lastSeq: number): Promise<ApiResponse<readonly Message[]>> {
    const body = { chat_id: chatId, last_seq: lastSeq }
    const { data, ...reply } = await api.post('/message/sync', body, { read: messagesOf })
    return withList({ ...reply, data: data && (await reader.readAll(data)) })
  },

  markAsRead: (chatId: string, seq: number) =>
    api.post('/message/read', { chat_id: chatId, msg_seq: seq }),

  /** For me alone. */
  deleteMessage: (chatId: string, msgId: string) =>
    api.post('/message/delete', { chat_id: chatId, msg_id: msgId }),

  /** For everybody. */
  revokeMessage: (chatId: string, msgId: string) =>
    api.post('/message/revoke', { chat_id: chatId, msg_id: msgId }),

  addReaction: (chatId: string, msgId: string, emoji: string) =>
    api.post('/message/reaction/add', { chat_id: chatId, msg_id: msgId, emoji }),

  removeReaction: (chatId: string, msgId: string, emoji: string) =>
    api.post('/message/reaction/remove', { chat_id: chatId, msg_id: msgId, emoji }),

  /** Lets the server copy a message; an encrypted one stays closed in the answer. */
  forwardMessage: (sourceChatId: string, msgId: string, targetChatId: string) =>
    api.post(
      '/message/forward',
      { source_chat_id: sourceChatId, source_msg_id: msgId, target_chat_id: targetChatId },
      { read: Message.fromJson },
    ),

  sendGroupBuzz: (chatId: string) => api.post(path`/message/group-buzz/${chatId}`, {}),

  async mediaWindow(
    chatId: string,
    seq: number,
    { newer }: { newer: boolean },
  ): Promise<ApiResponse<MediaWindow>> {
    const body = { chat_id: chatId, seq, direction: newer ? 'newer' : 'older' }
    const { code, message, data } = await api.post('/message/media/window', body, {
      read: windowOf,
    })
    if (code !== 0 || !data) return { code, message }
    const messages = await reader.readAll(data.messages)
    return { code: 0, message: '', data: { messages, next: data.next } }
  },
})

function listOf(data: unknown): readonly JsonObject[] {
  if (!Array.isArray(data)) throw new Error('The messages are no list')
  return data.filter(isObject)
}

/** The list itself, or an object that holds it. */
const messagesOf = (data: unknown) =>
  listOf(isObject(data) ? (new Fields(data).list('messages') ?? []) : data)

function windowOf(data: unknown): { messages: readonly JsonObject[]; next: number } {
  const json = Fields.of(data)
  const next = json.integer('next_seq')
  if (next === undefined) throw new Error('The window does not tell where it ends')
  return { messages: listOf(json.source.messages), next }
}
