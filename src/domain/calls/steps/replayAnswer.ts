import { delay } from '@/core/utils/delay'
import type { Phone } from '../Phone'

/** Native code may write its record a little later than the client comes back. */
const LOOKS_AFTER_MS = [0, 250, 1_000]

/** The other party may have answered while this client could not hear of it. */
export async function replayAnswer(phone: Phone): Promise<void> {
  for (const pause of LOOKS_AFTER_MS) {
    if (pause > 0) await delay(pause)
    const { state, callInfo } = phone.state
    if (state !== 'outgoing' || !callInfo) return
    const { callId } = callInfo
    if (!(await phone.ports.records.takeAnswer(callId))) continue
    return phone.handleRemoteCallSignal({ type: 'call_accepted', call_id: callId })
  }
}
