import type { PhoneCall } from '../world/Calls'
import { callChannel } from '../world/incomingCall'
import { MessageType } from '../world/Message'
import { postMessage } from '../world/postMessage'
import type { Frame } from '../world/Sockets'
import type { World } from '../world/World'

/** The callee did not answer, for whatever reason. */
export function refuseCall(world: World, call: PhoneCall, reason: string, device?: string) {
  const outcomes: Record<string, string> = { busy: '对方忙', decline: '已拒绝' }
  tell(world, call.callerId, { type: 'call_rejected', call_id: call.id, reason })
  stopOtherPhones(world, call, device, 'call_cancelled')
  finish(world, call, outcomes[reason] ?? '无应答')
}

/** The caller gave up before anybody answered. */
export function cancelCall(world: World, call: PhoneCall, reason: string) {
  tell(world, call.calleeId, { type: 'call_cancelled', call_id: call.id })
  finish(world, call, reason === 'answer_timeout' ? '无应答' : '已取消')
}

/** @param by whoever wants no news of it; without, both are told */
export function hangUp(world: World, call: PhoneCall, reason: string, by?: string) {
  for (const userId of [call.callerId, call.calleeId]) {
    if (userId !== by) tell(world, userId, { type: 'call_ended', call_id: call.id, reason })
  }
  finish(world, call, durationText(call.connectedAt ?? new Date()))
}

/** The other devices of whoever was called stop ringing. */
export function stopOtherPhones(
  world: World,
  call: PhoneCall,
  device: string | undefined,
  type: 'call_answered_elsewhere' | 'call_cancelled',
) {
  for (const connection of world.sockets.of(call.calleeId)) {
    if (connection.deviceId !== device) connection.send({ type, call_id: call.id })
  }
}

function tell(world: World, userId: string, frame: Frame) {
  world.sockets.send([userId], frame)
}

function finish(world: World, call: PhoneCall, outcome: string) {
  world.calls.end(call)
  world.rooms.close(callChannel(call))
  const kind = call.type === 'video' ? '视频通话' : '语音通话'
  postMessage(world, world.chats.between(call.callerId, call.calleeId), {
    senderId: call.callerId,
    type: MessageType.call,
    content: { text: `${kind} ${outcome}` },
  })
}

/** Minutes and seconds; hours only when there are any. */
function durationText(since: Date): string {
  const seconds = Math.floor((Date.now() - since.getTime()) / 1000)
  const parts = [Math.floor(seconds / 60) % 60, seconds % 60]
  if (seconds >= 3600) parts.unshift(Math.floor(seconds / 3600))
  return parts.map((part) => String(part).padStart(2, '0')).join(':')
}
