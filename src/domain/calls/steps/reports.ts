import { path } from '@/core/utils/path'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { wireCallId } from '../callId'
import type { Phone } from '../Phone'

/** Nobody waits for the answer: the call is over on this device, whatever the server says. */
export async function reportEnd(phone: Phone, callId: string, reason: string): Promise<boolean> {
  return noted('end', callId, await post(phone, '/call/end', callId, reason))
}

export async function reportRefusal(
  phone: Phone,
  callId: string,
  reason: string,
): Promise<boolean> {
  return noted('refusal', callId, await post(phone, '/call/reject', callId, reason))
}

export function post(
  { ports }: Phone,
  path: '/call/end' | '/call/reject',
  callId: string,
  reason: string,
): Promise<ApiResponse> {
  return ports.api.post(path, { call_id: wireCallId(callId), reason })
}

function noted(what: string, callId: string, { code }: ApiResponse): boolean {
  if (code !== 0) console.debug(`[CallService] The ${what} of call ${callId} got code ${code}`)
  return code === 0
}

export async function reportCancellation(
  phone: Phone,
  callId: string,
  reason: string,
): Promise<void> {
  const address = `${path`/call/${callId}`}?reason=${encodeURIComponent(reason)}`
  const reply = await phone.ports.api.delete(address)
  if (noted('cancellation', callId, reply)) await phone.ended.add(callId)
}
