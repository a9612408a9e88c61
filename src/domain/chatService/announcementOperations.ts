import { path } from '@/core/utils/path'
import type { ApiClient } from '@/domain/api/ApiClient'
import { AnnouncementListResult } from './models/AnnouncementListResult'

/** What stands above a conversation: its announcements and its pinned messages. */
export const announcementOperations = (api: ApiClient) => ({
  getAnnouncements: (chatId: string, pageSize: number, { page = 1 } = {}) =>
    api.get(path`/chat/${chatId}/announcements`, {
      query: { page, page_size: pageSize },
      read: AnnouncementListResult.fromJson,
    }),

  createAnnouncement: (chatId: string, content: string) =>
    api.post(path`/chat/${chatId}/announcements`, { content }),

  updateAnnouncement: (chatId: string, announcementId: number, content: string) =>
    api.put(path`/chat/${chatId}/announcements/${announcementId}`, { content }),

  deleteAnnouncement: (chatId: string, announcementId: number) =>
    api.delete(path`/chat/${chatId}/announcements/${announcementId}`),

  /** `data` holds `items`, or is itself the one pinned message. */
  getPinnedMessage: (chatId: string) => api.get(path`/chat/${chatId}/pin-message`),

  pinMessage: (chatId: string, messageId: string) =>
    api.post(path`/chat/${chatId}/pin-message`, { message_id: messageId }),

  unpinMessage: (chatId: string, messageId: string) =>
    api.delete(
      `${path`/chat/${chatId}/pin-message`}?${new URLSearchParams({ message_id: messageId })}`,
    ),
})
