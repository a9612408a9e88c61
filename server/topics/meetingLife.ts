import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Meeting } from '../world/Meetings'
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
  const chat = world.chats.get(chatId)
  const everybody = [...meeting.participants.keys(), ...(chat?.members.keys() ?? [])]
  world.sockets.send(everybody, { type: 'meeting_ended', meeting_id: id, chat_id: chatId })
  if (!chat) return
  const line = { type: 'meeting_ended', title, meeting_type: type, end_reason: reason }
  postSystemText(world, chat, line)
}
