import { delay } from '@/core/utils/delay'
import { isObject } from '@/core/utils/json'
import type { Phone } from '../Phone'

/** Nobody waits for longer. */
const PATIENCE_MS = 3_000

/** Whoever cannot be looked up is not blocked. */
export async function isBlockedByUser({ ports }: Phone, userId: string): Promise<boolean> {
  if (!userId.trim()) return false
  const limit = new AbortController()
  const asked = ports.api.get('/user/blocked/check', {
    query: { user_id: userId.trim() },
    signal: limit.signal,
  })
  const reply = await Promise.race([asked, delay(PATIENCE_MS)])
  limit.abort()
  return reply?.code === 0 && isObject(reply.data) && reply.data.is_blocked === true
}
