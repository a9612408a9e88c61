import { localized } from '@/core/i18n/localized'
import { Fields, isObject, looseInteger, readEach } from '@/core/utils/json'
import { path } from '@/core/utils/path'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { apiTexts } from '@/domain/api/apiTexts'
import { ChatMember } from './models/ChatMember'
import { JoinRequest } from './models/JoinRequest'
import { MuteStatus } from './models/MuteStatus'
import { withList } from './withList'

const PAGE_SIZE = 200

/** Members of a group or channel, and what its admins do with them. */
export const memberOperations = (api: ApiClient) => ({
  async getMembers(chatId: string, { page = 1 } = {}) {
    const query = { page, page_size: PAGE_SIZE }
    return withList(await api.get(path`/chat/${chatId}/members`, { query, read: membersOf }))
  },

  /** The keyword may be a user id too. */
  async searchMembers(chatId: string, keyword: string, { pageSize = PAGE_SIZE } = {}) {
    const query = { keyword, page: 1, page_size: pageSize }
    return withList(await api.get(path`/chat/${chatId}/members/search`, { query, read: membersOf }))
  },

  /** Whoever is a member already stays what they are. */
  addMembers: (chatId: string, userIds: readonly string[]) =>
    api.post(path`/chat/${chatId}/members`, { user_ids: userIds }, { read: additionOf }),

  removeMember: (chatId: string, userId: string) =>
    api.delete(path`/chat/${chatId}/members/${userId}`),

  /** Everybody else is a plain member; the owner changes with `transferOwner`. */
  setAdmin: (chatId: string, userId: string, isAdmin: boolean) =>
    api.put(path`/chat/${chatId}/members/${userId}/role`, { role: isAdmin ? 1 : 0 }),

  /** @param minutes 0 mutes without end */
  muteMember: (chatId: string, userId: string, minutes: number) =>
    api.post(path`/chat/${chatId}/mute`, { user_id: userId, duration: minutes }),

  unmuteMember: (chatId: string, userId: string) =>
    api.post(path`/chat/${chatId}/unmute`, { user_id: userId }),

  getMuteStatus: (chatId: string, userId: string) =>
    api.get(path`/chat/${chatId}/mute-status`, {
      query: { user_id: userId },
      read: MuteStatus.fromJson,
    }),

  transferOwner: (chatId: string, newOwnerId: string) =>
    api.post(path`/chat/${chatId}/transfer-owner`, { user_id: newOwnerId }),

  setMyGroupNickname: (chatId: string, nickname: string) =>
    api.put(path`/chat/${chatId}/my-nickname`, { nickname }),

  async getJoinRequests(chatId: string): Promise<ApiResponse<readonly JoinRequest[]>> {
    const read = (data: unknown) =>
      readEach(Fields.of(data).list('list') ?? [], (request) => new JoinRequest(request))
    const reply = await api.get(path`/chat/${chatId}/join-requests`, { read })
    if (reply.code === 0 && reply.data) return { code: 0, message: 'success', data: reply.data }
    return { ...reply, message: reply.message || localized(apiTexts.requestFailed) }
  },

  reviewJoinRequest: (chatId: string, requestId: string, approve: boolean) =>
    api.post(path`/chat/${chatId}/join-requests/${requestId}/review`, { approve }),
})

function additionOf(data: unknown) {
  const json = new Fields(isObject(data) ? data : {})
  return { needsApproval: json.isTrue('requires_approval'), added: looseInteger(json.source.added) }
}

/** Some servers answer the bare list. */
function membersOf(data: unknown): ChatMember[] {
  const list = isObject(data) ? new Fields(data).list('list') : data
  return readEach(Array.isArray(list) ? list : [], (member) => new ChatMember(member))
}
