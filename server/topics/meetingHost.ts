import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { Meeting, Participant } from '../world/Meetings'
import { postSystemText } from '../world/postSystemText'
import { endMeeting, existingMeeting, markPresent, tellParticipants } from './meetingLife'
import { invite } from './meetings'

/** What only the host may do. */
export const meetingHostRoutes: Routes = {
  'POST /meeting/end': (call) => {
    endMeeting(call.world, hostedMeeting(call), call.body.optionalText('reason') || 'host_end')
    return {}
  },
  'POST /meeting/invite': (call) => {
    invite(call, hostedMeeting(call), call.body.texts('invitee_user_ids'))
    return {}
  },
  'POST /meeting/title': changeTitle,
  'POST /meeting/member/mute': muteMember,
  'POST /meeting/host/transfer': handOver,
  'POST /meeting/join-request/review': reviewJoinRequest,
}

function hostedMeeting(call: SignedInCall): Meeting {
  const meeting = existingMeeting(call)
  if (meeting.endedAt) throw new Refusal(400, '会议已结束')
  if (meeting.participants.get(call.user.uuid)?.role === 'host') return meeting
  throw new Refusal(403, '只有主持人可以进行此操作')
}

function target({ world, body }: SignedInCall, meeting: Meeting): Participant {
  const user = world.users.find(body.text('target_user_id'))
  const participant = meeting.participants.get(user?.uuid ?? '')
  if (!participant) throw new Refusal(404, '成员不在会议中')
  return participant
}

function changeTitle(call: SignedInCall) {
  const { world, user, body } = call
  const meeting = hostedMeeting(call)
  meeting.title = body.text('title')
  const { id, chatId, title } = meeting
  const chat = world.chats.get(chatId)
  const members = chat?.members.keys() ?? []
  const frame = { type: 'meeting_title_updated', meeting_id: id, chat_id: chatId, title }
  world.sockets.send([...members, ...meeting.participants.keys()], frame)
  const line = { type: 'meeting_title_updated', operator_name: user.nickname, title }
  if (chat) postSystemText(world, chat, line)
  return {}
}

function muteMember(call: SignedInCall) {
  const { body, world } = call
  const meeting = hostedMeeting(call)
  const member = target(call, meeting)
  member.mutedAudio = body.optionalFlag('muted_audio') ?? member.mutedAudio
  member.mutedVideo = body.optionalFlag('muted_video') ?? member.mutedVideo
  member.moderationRevision += 1
  tellParticipants(world, meeting, {
    type: 'meeting_member_muted',
    target_user_id: member.userId,
    muted_audio: member.mutedAudio,
    muted_video: member.mutedVideo,
    moderation_revision: member.moderationRevision,
  })
  return {}
}

function handOver(call: SignedInCall) {
  const { user, world } = call
  const meeting = hostedMeeting(call)
  const next = target(call, meeting)
  if (next.status !== 'joined') throw new Refusal(400, '成员不在会议中')
  meeting.participants.get(user.uuid)!.role = 'member'
  next.role = 'host'
  next.mutedAudio = false
  next.mutedVideo = false
  tellParticipants(world, meeting, { type: 'meeting_host_changed', target_user_id: next.userId })
  return {}
}

function reviewJoinRequest(call: SignedInCall) {
  const { body, world } = call
  const meeting = hostedMeeting(call)
  const applicant = target(call, meeting)
  if (applicant.status !== 'waiting') throw new Refusal(404, '申请不存在')
  const approved = body.flag('approve')
  tellParticipants(world, meeting, {
    type: 'meeting_join_request_reviewed',
    target_user_id: applicant.userId,
    approved,
    reason: body.optionalText('reason') ?? '',
  })
  if (approved) markPresent(world, meeting, applicant)
  else meeting.participants.delete(applicant.userId)
  return {}
}
