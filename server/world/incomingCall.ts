import type { PhoneCall } from './Calls'
import type { Frame } from './Sockets'
import type { World } from './World'

export const callChannel = (call: PhoneCall) => `call-${call.id}`

/** What makes a phone ring. */
export function incomingCall(world: World, call: PhoneCall): Frame {
  const caller = world.users.get(call.callerId)
  return {
    type: 'incoming_call',
    call_id: call.id,
    channel_name: callChannel(call),
    caller_id: call.callerId,
    caller_name: caller?.nickname ?? '',
    caller_avatar: caller?.avatar ?? '',
    call_type: call.type,
    remote_rtc_user_id: String(caller?.id ?? ''),
  }
}
