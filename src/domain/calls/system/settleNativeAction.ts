import type { JsonObject } from '@/core/utils/json'
import { isSessionRefused } from '@/domain/rtc/isSessionRefused'
import { callIdOf, isYes, jsonObject, trimmedText } from '../callSignal'
import type { Phone } from '../Phone'
import { isInForeground } from '../steps/prepareMedia'
import { post } from '../steps/reports'
import { answerFromSystem } from './answerFromSystem'
import { nativeCallUuid } from './nativeCallUuid'

/**
 * What native code noted while the client could not run. False when it has to be offered again; one
 * that no other try can help is settled, since all later ones wait behind it.
 */
export async function settleNativeAction(phone: Phone, action: JsonObject): Promise<boolean> {
  const name = trimmedText(action.action).toLowerCase()
  const callId = callIdOf(action)
  const uuid = trimmedText(action.callkit_uuid).toLowerCase()
  if (!callId || uuid !== nativeCallUuid(callId)) {
    console.debug('[CallService] Reject invalid pending native action:', name)
    return true
  }
  if (name === 'remote_terminal') {
    await phone.ended.add(callId)
    await freeFrom(phone, callId)
    return true
  }
  if (await phone.ended.includes(callId)) return true
  if (name === 'accept') return accept(phone, callId, action)
  const report = reports.get(name)
  if (!report) return true
  const reply = await post(phone, report.path, callId, report.reason)
  const isFinal = reply.code === 0 || (reply.code !== 401 && isSessionRefused(reply))
  if (!isFinal) return false
  await phone.ended.add(callId)
  if (name !== 'busy') await freeFrom(phone, callId)
  return true
}

const reports = new Map([
  ['busy', { path: '/call/reject', reason: 'busy' }],
  ['decline', { path: '/call/reject', reason: 'decline' }],
  ['timeout', { path: '/call/reject', reason: 'timeout' }],
  ['end', { path: '/call/end', reason: 'hangup' }],
] as const) as ReadonlyMap<string, { path: '/call/reject' | '/call/end'; reason: string }>

async function accept(phone: Phone, callId: string, action: JsonObject): Promise<boolean> {
  const isMediaReady = isYes(action.native_media_foreground_started)
  const mustBeSeen = action.native_source === 'hms' && !isMediaReady
  if (mustBeSeen && !(await isInForeground(phone))) return false
  const payload = jsonObject(action.payload)
  if (payload) {
    const invitation = { ...payload, type: 'incoming_call', call_id: callId }
    await phone.receive(invitation, { isShownBySystem: true })
  }
  const isRinging = phone.state.callInfo?.callId === callId && phone.state.state === 'incoming'
  // The server has the last word on an old call: it must not ring at every start.
  if (isRinging && !(await answerFromSystem(phone, { isMediaReady }))) await phone.forget(callId)
  return true
}

async function freeFrom(phone: Phone, callId: string): Promise<void> {
  const { session, state } = phone
  if (session && state.callInfo?.callId === callId) await phone.free(session)
}
