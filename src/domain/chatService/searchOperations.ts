import { path } from '@/core/utils/path'
import type { ApiClient } from '@/domain/api/ApiClient'
import { ChatMediaCounts, type ChatMediaKind } from './models/ChatMediaCounts'
import { ChatMediaResult } from './models/ChatMediaResult'
import { SearchMessageResult } from './models/SearchMessageResult'

const PAGE_SIZE = 20

/** Finds old messages of one conversation, by their text or by what they share. */
export const searchOperations = (api: ApiClient) => ({
  searchMessages: (chatId: string, keyword: string) =>
    api.get(path`/chat/${chatId}/search`, {
      query: { keyword },
      read: SearchMessageResult.fromJson,
    }),

  /** @param page from 1 */
  getChatMedia: (chatId: string, kind: ChatMediaKind, page: number) =>
    api.get('/message/media', {
      query: { chat_id: chatId, type: kind, page, limit: PAGE_SIZE },
      read: ChatMediaResult.fromJson,
    }),

  getChatMediaCounts: (chatId: string) =>
    api.get('/message/media/count', {
      query: { chat_id: chatId },
      read: ChatMediaCounts.fromJson,
    }),
})
