import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { PhoneCall } from '../world/Calls'
import { callChannel, incomingCall } from '../world/incomingCall'
import { cancelCall, hangUp, refuseCall, stopOtherPhones } from './callEnds'
import { ownRooms, roomCredentials } from './roomCredentials'

export const callRoutes: Routes = {
  'GET /rtc/config': () => ({ enabled: true, sdk_app_id: ownRooms }),
  'POST /call/create': placeCall,
  'POST /call/accept': accept,
  'POST /call/reject': reject,
  'DELETE /call/:id': cancel,
  'POST /call/end': end,
  'POST /call/heartbeat': keepAlive,
  'GET /call/token': renewCredentials,
}

/** Somewhat longer than the phones ring by themselves. */
const ringingSeconds = 45
/** Four heartbeats. */
const silenceSeconds = 60

function placeCall(request: SignedInCall) {
  const { world, user, body, session } = request
  const callee = world.users.find(body.text('target_user_id'))
  const type = body.text('call_type')
  if (!callee) throw new Refusal(404, '用户不存在')
  if (callee === user || (type !== 'voice' && type !== 'video')) throw new Refusal(400, '参数错误')
  if (world.contacts.hasBlocked(callee.uuid, user.uuid)) throw new Refusal(403, '对方已将您拉黑')
  if (world.contacts.hasBlocked(user.uuid, callee.uuid)) throw new Refusal(403, '您已将对方拉黑')

  endForgottenCalls(request)
  const call = world.calls.add({
    type,
    callerId: user.uuid,
    calleeId: callee.uuid,
    callerDevice: session.device.id,
  })
  world.calls.awaitUser(call, callee.uuid, ringingSeconds, () => {
    cancelCall(world, call, 'answer_timeout')
    world.sockets.send([user.uuid], { type: 'call_ended', call_id: call.id, reason: 'timeout' })
  })
  world.sockets.send([callee.uuid], incomingCall(world, call))
  return admission(request, call)
}

function accept(request: SignedInCall) {
  const { world, user, session } = request
  const call = runningCall(request)
  if (call.calleeId !== user.uuid) throw new Refusal(403, '无权操作')
  const device = session.device.id
  if (call.calleeDevice === device) return admission(request, call)
  if (call.calleeDevice) throw new Refusal(409, '已在其他设备接听')

  endForgottenCalls(request)
  call.calleeDevice = device
  for (const userId of [call.callerId, call.calleeId]) awaitHeartbeat(request, call, userId)
  world.sockets.send([call.callerId], { type: 'call_accepted', call_id: call.id })
  stopOtherPhones(world, call, device, 'call_answered_elsewhere')
  return admission(request, call)
}

function reject(request: SignedInCall) {
  const { world, user, session, body } = request
  const call = runningCall(request)
  if (call.calleeId !== user.uuid) throw new Refusal(403, '无权操作')
  if (call.calleeDevice) throw new Refusal(409, '通话已接听')
  refuseCall(world, call, body.optionalText('reason') || 'decline', session.device.id)
}

function cancel(request: SignedInCall) {
  const { user, query } = request
  const call = ownCall(request, Number(request.params.id))
  if (call.callerId !== user.uuid) throw new Refusal(403, '无权操作')
  endFor(request, call, query.optionalText('reason') || 'cancelled')
}

function end(request: SignedInCall) {
  const { body } = request
  endFor(
    request,
    ownCall(request, body.integer('call_id')),
    body.optionalText('reason') || 'hangup',
  )
}

/** Both may hang up in the same moment, and the answer may cross with the caller's giving up. */
function endFor({ world, user, session }: SignedInCall, call: PhoneCall, reason: string) {
  if (call.isOver) return
  if (call.calleeDevice) hangUp(world, call, reason, user.uuid)
  else if (call.callerId === user.uuid) cancelCall(world, call, reason)
  else refuseCall(world, call, reason, session.device.id)
}

function keepAlive(request: SignedInCall) {
  const { user } = request
  const call = runningCall(request)
  call.present.add(user.uuid)
  if (call.present.size === 2) call.connectedAt ??= new Date()
  if (call.calleeDevice) awaitHeartbeat(request, call, user.uuid)
}

function awaitHeartbeat({ world }: SignedInCall, call: PhoneCall, userId: string) {
  world.calls.awaitUser(call, userId, silenceSeconds, () => {
    hangUp(world, call, 'remote_network_timeout')
  })
}

function renewCredentials(request: SignedInCall) {
  const { query, user } = request
  const call = runningCall(request)
  const isInside = call.callerId === user.uuid || call.calleeDevice !== undefined
  if (!isInside || query.text('channel_name') !== callChannel(call)) {
    throw new Refusal(403, '无权操作')
  }
  return admission(request, call)
}

function admission({ world, user }: SignedInCall, call: PhoneCall) {
  const peerId = user.uuid === call.callerId ? call.calleeId : call.callerId
  return {
    call_id: call.id,
    ...roomCredentials(world, callChannel(call), user),
    remote_rtc_user_id: String(world.users.get(peerId)?.id ?? ''),
  }
}

function ownCall({ world, user }: SignedInCall, id: number): PhoneCall {
  const call = world.calls.get(id)
  if (!call || (call.callerId !== user.uuid && call.calleeId !== user.uuid)) {
    throw new Refusal(404, '通话不存在')
  }
  return call
}

function runningCall(request: SignedInCall): PhoneCall {
  const { body, query } = request
  const fields = body.has('call_id') ? body : query
  const call = ownCall(request, fields.integer('call_id'))
  if (call.isOver) throw new Refusal(409, '通话已结束')
  return call
}

/** A device holds one call at a time: whatever it left behind, as after a reload, is over. */
function endForgottenCalls(request: SignedInCall) {
  const { world, session } = request
  for (const call of world.calls.running()) {
    const devices = [call.callerDevice, call.calleeDevice]
    if (devices.includes(session.device.id)) endFor(request, call, 'hangup')
  }
}
