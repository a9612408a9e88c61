/*
 * Serves the life of a group's meeting, from its creation to the last participant's leaving. Calls
 * that name a meeting pass existingMeeting, which checks that the caller has access to it. The
 * participants' statuses decide what a caller may do next; markPresent and markLeft make the
 * changes to 'joined' and 'left' and look after the patience timer. Somebody who has joined must
 * therefore send a heartbeat or renew the credentials within 90 seconds, or counts as gone.
 * Creating, joining and renewing give the same shape of answer, built by joinResult.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { ChatType } from '../world/Chat'
import { hostOf, type Meeting, meetingChannel, participantOf } from '../world/Meetings'
import { postSystemText } from '../world/postSystemText'
import { existingMeeting, markLeft, markPresent } from './meetingLife'
import { membership } from './membership'
import { roomCredentials } from './roomCredentials'

export const meetingRoutes: Routes = {
  'GET /meeting/active': showActiveMeeting,
  'POST /meeting/create': createMeeting,
  'POST /meeting/join': joinMeeting,
  'GET /meeting/token': renewCredentials,
  'GET /meeting/detail': showMeeting,
  'POST /meeting/heartbeat': keepAlive,
  'POST /meeting/leave': leaveMeeting,
}

function showActiveMeeting({ world, user, query }: SignedInCall) {
  const { chat } = membership(world, query.text('chat_id'), user)
  const meeting = world.meetings.activeIn(chat.id)
  if (!meeting) return { has_active: false }
  const host = world.users.get(hostOf(meeting)?.userId ?? '')
  return {
    has_active: true,
    meeting_id: meeting.id,
    chat_id: chat.id,
    title: meeting.title,
    meeting_type: meeting.type,
    channel_name: meetingChannel(meeting),
    start_time: meeting.startedAt.toISOString(),
    host_user_id: host?.uuid ?? '',
    host_name: host?.nickname ?? '',
    host_avatar: host?.avatar ?? '',
  }
}

/**
 * All checks come before the meeting is started, so a refused call leaves nothing behind. A group
 * has one running meeting at a time; a second attempt gets 409.
 */
function createMeeting(call: SignedInCall) {
  const { world, user, body } = call
  const { chat } = membership(world, body.text('chat_id'), user)
  if (chat.type !== ChatType.group) throw new Refusal(400, '只有群聊可以发起会议')
  if (world.meetings.activeIn(chat.id)) throw new Refusal(409, '当前群聊已有进行中的会议')
  const type = body.text('meeting_type')
  if (type !== 'voice' && type !== 'video') throw new Refusal(400, '参数错误')

  const meeting = world.meetings.start({
    chatId: chat.id,
    type,
    title: body.optionalText('title') || chat.name || '',
    maxParticipants: body.integer('max_participants', 32),
  })
  const host = participantOf(meeting, user.uuid)
  host.role = 'host'
  // This also starts the host's patience timer. A host who is then not heard of for 90 seconds is
  // marked as left, which ends the meeting for everybody.
  markPresent(world, meeting, host)

  const about = { meeting_id: meeting.id, title: meeting.title, meeting_type: type }
  world.sockets.send(chat.members.keys(), { type: 'meeting_started', chat_id: chat.id, ...about })
  invite(call, meeting, body.texts('invitee_user_ids'))
  postSystemText(world, chat, {
    type: 'meeting_started',
    host_user_id: user.uuid,
    host_name: user.nickname,
    title: meeting.title,
    meeting_type: type,
  })
  return joinResult(call, meeting)
}

/**
 * Drops the inviter and whoever is not in the chat. Guests who are waiting, have left or were
 * kicked become 'invited' again, and can then join without asking the host.
 */
export function invite({ world, user }: SignedInCall, meeting: Meeting, userIds: string[]) {
  const chat = world.chats.get(meeting.chatId)
  const guests = userIds
    .map((key) => world.users.find(key)?.uuid ?? '')
    .filter((id) => id !== user.uuid && chat?.members.has(id))
  for (const id of guests) {
    const guest = participantOf(meeting, id)
    // Somebody already in the meeting keeps the status 'joined', as 'invited' would make the next
    // heartbeat fail with 403. The invitation frame still goes to them.
    if (guest.status !== 'joined') guest.status = 'invited'
  }
  world.sockets.send(guests, {
    type: 'meeting_invite',
    meeting_id: meeting.id,
    chat_id: meeting.chatId,
    inviter_id: user.uuid,
    inviter_name: user.nickname,
    title: meeting.title,
    meeting_type: meeting.type,
  })
}

function joinResult({ world, user }: SignedInCall, meeting: Meeting) {
  return {
    meeting_id: meeting.id,
    chat_id: meeting.chatId,
    title: meeting.title,
    meeting_type: meeting.type,
    ...roomCredentials(world, meetingChannel(meeting), user),
    approval_required: false,
  }
}

/** Whoever was not invited has to be let in by the host. */
function joinMeeting(call: SignedInCall) {
  // An entry with the status 'invited' or 'left' is enough to come in directly, so a guest whose
  // line broke needs no second approval. Asking again while waiting sends the host another
  // request.
  const { world, user } = call
  const meeting = existingMeeting(call)
  if (meeting.endedAt) throw new Refusal(400, '会议已结束')
  const known = meeting.participants.get(user.uuid)
  if (known?.status === 'kicked') throw new Refusal(403, '你已被主持人移出会议')
  if (!known || known.status === 'waiting') {
    participantOf(meeting, user.uuid).status = 'waiting'
    world.sockets.send([hostOf(meeting)?.userId ?? ''], {
      type: 'meeting_join_request',
      meeting_id: meeting.id,
      chat_id: meeting.chatId,
      request_user_id: user.uuid,
      request_name: user.nickname,
    })
    // The fields after the spread replace those of joinResult, so the order matters: the one who
    // waits gets the meeting's data, but an empty user_sig.
    return { ...joinResult(call, meeting), user_sig: '', approval_required: true }
  }
  // Only those with the status 'joined' take up a place. With a maximum of 2 and two people in, a
  // third is refused, while one of the two may call again and gets fresh credentials.
  const joined = [...meeting.participants.values()].filter(({ status }) => status === 'joined')
  if (known.status !== 'joined' && joined.length >= meeting.maxParticipants) {
    throw new Refusal(400, '会议人数已满')
  }
  markPresent(world, meeting, known)
  return joinResult(call, meeting)
}

function renewCredentials(call: SignedInCall) {
  return joinResult(call, hearOfMember(call))
}

/**
 * Renewing credentials counts as a sign of life just like a heartbeat: both restart the 90
 * seconds.
 */
function hearOfMember(call: SignedInCall): Meeting {
  const { world, user } = call
  const meeting = existingMeeting(call)
  if (meeting.endedAt) throw new Refusal(400, '会议已结束')
  const member = meeting.participants.get(user.uuid)
  // markPresent would turn any status into 'joined'. Without this check a heartbeat could bring in
  // somebody who is waiting or was kicked, past the checks of joinMeeting.
  if (member?.status !== 'joined') throw new Refusal(403, '您不在会议中')
  markPresent(world, meeting, member)
  return meeting
}

function showMeeting(call: SignedInCall) {
  const { world } = call
  const meeting = existingMeeting(call)
  // The duration of an ended meeting stands still at its end, that of a running one grows with
  // each call. Parts of a second are dropped: 90.7 seconds give 90.
  const end = meeting.endedAt ?? new Date()
  // People still waiting for the host are left out; those invited, gone or kicked are listed with
  // their status.
  const listed = [...meeting.participants.values()].filter(({ status }) => status !== 'waiting')
  return {
    meeting_id: meeting.id,
    chat_id: meeting.chatId,
    title: meeting.title,
    meeting_type: meeting.type,
    status: meeting.endedAt ? 'ended' : 'active',
    channel_name: meetingChannel(meeting),
    max_participants: meeting.maxParticipants,
    start_time: meeting.startedAt.toISOString(),
    end_time: meeting.endedAt?.toISOString() ?? null,
    duration: Math.floor((end.getTime() - meeting.startedAt.getTime()) / 1000),
    end_reason: meeting.endReason,
    participants: listed.map((participant) => {
      const person = world.users.get(participant.userId)
      return {
        user_id: participant.userId,
        rtc_user_id: String(person?.id ?? ''),
        user_name: person?.nickname ?? '',
        user_avatar: person?.avatar ?? null,
        role: participant.role,
        status: participant.status,
        muted_audio: participant.mutedAudio,
        muted_video: participant.mutedVideo,
        moderation_revision: participant.moderationRevision,
        joined_at: participant.joinedAt?.toISOString() ?? null,
        left_at: participant.leftAt?.toISOString() ?? null,
      }
    }),
  }
}

function keepAlive(call: SignedInCall) {
  hearOfMember(call)
  return {}
}

function leaveMeeting(call: SignedInCall) {
  const meeting = existingMeeting(call)
  const participant = meeting.participants.get(call.user.uuid)
  // Leaving twice, or after the end, is answered like the first time but changes nothing.
  // Otherwise a host's second call would end the meeting again and post its system line twice.
  if (!meeting.endedAt && participant?.status === 'joined') {
    markLeft(call.world, meeting, participant)
  }
  return {}
}
