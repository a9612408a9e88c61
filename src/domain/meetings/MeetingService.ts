import { Fields, type JsonObject } from '@/core/utils/json'
import type { ApiClient } from '@/domain/api/ApiClient'
import { MeetingActiveInfo } from './MeetingActiveInfo'
import { MeetingCreateResult } from './MeetingCreateResult'
import { MeetingDetail } from './MeetingDetail'
import { MeetingJoinResult } from './MeetingJoinResult'

export type MeetingType = 'voice' | 'video'

const MAX_PARTICIPANTS = 32

/** Meetings of several people, as far as the server's API goes; live events come over the socket. */
export class MeetingService {
  constructor(private readonly api: ApiClient) {}

  getActiveMeeting(chatId: string) {
    const query = { chat_id: chatId }
    return this.api.get('/meeting/active', { query, read: MeetingActiveInfo.fromJson })
  }

  createMeeting(chatId: string, inviteeIds: readonly string[], type: MeetingType, title: string) {
    const body = {
      chat_id: chatId,
      meeting_type: type,
      title,
      invitee_user_ids: inviteeIds,
      max_participants: MAX_PARTICIPANTS,
    }
    return this.api.post('/meeting/create', body, { read: MeetingCreateResult.fromJson })
  }

  joinMeeting(meetingId: string) {
    const body = { meeting_id: meetingId }
    return this.api.post('/meeting/join', body, { read: MeetingJoinResult.fromJson })
  }

  /** Fresh credentials for a meeting that the user has joined. */
  getMeetingToken(meetingId: string) {
    const query = { meeting_id: meetingId }
    return this.api.get('/meeting/token', { query, read: MeetingJoinResult.fromJson })
  }

  getMeetingDetail(meetingId: string, { signal }: { signal?: AbortSignal } = {}) {
    const query = { meeting_id: meetingId }
    return this.api.get('/meeting/detail', { query, signal, read: MeetingDetail.fromJson })
  }

  heartbeatMeeting(meetingId: string) {
    return this.act('heartbeat', meetingId)
  }

  leaveMeeting(meetingId: string, { reason = '' } = {}) {
    return this.act('leave', meetingId, { reason: reason.trim() || undefined })
  }

  endMeeting(meetingId: string) {
    return this.act('end', meetingId)
  }

  inviteMembers(meetingId: string, userIds: readonly string[]) {
    return this.act('invite', meetingId, { invitee_user_ids: userIds })
  }

  updateMeetingTitle(meetingId: string, title: string) {
    return this.act('title', meetingId, { title })
  }

  /** What is left out stays as it is. */
  muteMember(
    meetingId: string,
    userId: string,
    { mutedAudio, mutedVideo }: { mutedAudio?: boolean; mutedVideo?: boolean },
  ) {
    const muted = { muted_audio: mutedAudio, muted_video: mutedVideo }
    return this.act('member/mute', meetingId, { target_user_id: userId, ...muted })
  }

  transferHost(meetingId: string, userId: string) {
    return this.act('host/transfer', meetingId, { target_user_id: userId })
  }

  reviewJoinRequest(meetingId: string, userId: string, approve: boolean) {
    return this.act('join-request/review', meetingId, { target_user_id: userId, approve })
  }

  private act(action: string, meetingId: string, details: JsonObject = {}) {
    const body = { meeting_id: meetingId, ...details }
    return this.api.post(`/meeting/${action}`, body, { read: (data) => Fields.of(data).source })
  }
}
