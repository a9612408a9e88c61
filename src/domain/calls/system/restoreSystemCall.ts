import type { Phone } from '../Phone'
import { answerFromSystem } from './answerFromSystem'
import { readSystemCall } from './readSystemCall'

/** Goes on with what rings or was answered on the system's screen. True when there is such a call. */
export async function restoreSystemCall(phone: Phone): Promise<boolean> {
  const { state, callInfo, isShownBySystem } = phone.state
  if (state === 'connecting' || state === 'connected') return true
  const ringing = state === 'incoming' ? callInfo?.callId : undefined
  if (ringing && !isShownBySystem) return !(await phone.ended.includes(ringing))
  for (const entry of await phone.ports.screen.activeCalls()) {
    const call = readSystemCall(entry)
    if (!call || (ringing && call.callId !== ringing)) continue
    await phone.receive(call.invitation, { isShownBySystem: true })
    if (phone.state.callInfo?.callId !== call.callId) continue
    return call.isAccepted ? answerFromSystem(phone) : phone.state.state === 'incoming'
  }
  if (ringing) await phone.dropInvitation(ringing)
  return false
}
