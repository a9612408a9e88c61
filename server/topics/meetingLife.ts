import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import { type Meeting, meetingChannel, type Participant } from '../world/Meetings'
import { postSystemText } from '../world/postSystemText'
import type { Frame } from '../world/Sockets'
import type { World } from '../world/World'

/** The meeting that the call names, for members of its group only. */
export function existingMeeting({ world, user, query, body }: SignedInCall): Meeting {
  const fields = body.has('meeting_id') ? body : query
  const meeting = world.meetings.get(fields.text('meeting_id'))
  if (!meeting) throw new Refusal(404, '会议不存在')
  const isInvited = meeting.participants.has(user.uuid)
  const isMember = world.chats.get(meeting.chatId)?.members.has(user.uuid)
  if (!isInvited && !isMember) throw new Refusal(403, '您不是该会话成员')
  return meeting
}

export function tellParticipants(world: World, meeting: Meeting, frame: Frame) {
  const about = { meeting_id: meeting.id, chat_id: meeting.chatId }
  world.sockets.send(meeting.participants.keys(), { ...frame, ...about })
}

export function endMeeting(world: World, meeting: Meeting, reason: string) {
  const { id, chatId, title, type } = meeting
  meeting.endedAt = new Date()
  meeting.endReason = reason
  for (const { patience } of meeting.participants.values()) clearTimeout(patience)
  const chat = world.chats.get(chatId)
  const everybody = [...meeting.participants.keys(), ...(chat?.members.keys() ?? [])]
  world.sockets.send(everybody, { type: 'meeting_ended', meeting_id: id, chat_id: chatId })
  world.rooms.close(meetingChannel(meeting))
  if (!chat) return
  const line = { type: 'meeting_ended', title, meeting_type: type, end_reason: reason }
  postSystemText(world, chat, line)
}

/** Six heartbeats: a device whose line broke may need most of it to come back. */
const patienceMs = 90_000

/** The participant is there, and is expected to be heard of again. */
export function markPresent(world: World, meeting: Meeting, participant: Participant) {
  clearTimeout(participant.patience)
  const missed = () => markLeft(world, meeting, participant)
  participant.patience = setTimeout(missed, patienceMs).unref()
  if (participant.status === 'joined') return
  Object.assign(participant, { status: 'joined', joinedAt: new Date() })
  tellParticipants(world, meeting, { type: 'meeting_member_joined', user_id: participant.userId })
}

/** The meeting goes on without an ordinary member, but not without its host. */
export function markLeft(world: World, meeting: Meeting, participant: Participant) {
  clearTimeout(participant.patience)
  Object.assign(participant, { status: 'left', leftAt: new Date() })
  tellParticipants(world, meeting, { type: 'meeting_member_left', user_id: participant.userId })
  if (participant.role === 'host') endMeeting(world, meeting, 'host_left')
}
