import { parseDateTime } from '@/core/utils/dates'
import { anyText, type Fields, looseInteger } from '@/core/utils/json'
import type { RtcCredentials } from '@/platform/rtc/RtcDriver'

/** An empty `user_sig` counts, and means that there is none. */
export function readRtcCredentials(reply: Fields): RtcCredentials {
  return {
    token: (reply.anyText('user_sig') ?? reply.anyText('token', '')).trim(),
    privateMapKey: reply.anyText('private_map_key', '').trim(),
  }
}

/** As seconds, these would lie thousands of years ahead. */
const MILLISECONDS_FROM = 1_000_000_000_000

/** Seconds or milliseconds since 1970, or a date as text. */
export function readRtcExpiry(reply: Fields): Date | undefined {
  const value = reply.source.expires_at
  const number = looseInteger(value) ?? 0
  if (number > 0) return new Date(number > MILLISECONDS_FROM ? number : number * 1_000)
  return parseDateTime(anyText(value)?.trim() ?? '')
}

const RENEWED_AHEAD_MS = 300_000
/** To a clock that is ahead, fresh credentials look old. */
const SHORTEST_DELAY_MS = 30_000
/** Timers take no more, and would go off at once. */
const LONGEST_DELAY_MS = 2 ** 31 - 1

/** How long to wait before new credentials are asked for; half of their life when that is short. */
export function rtcRenewalDelay(expiry: Date, now = new Date()): number {
  const life = expiry.getTime() - now.getTime()
  const delay = Math.max(life - RENEWED_AHEAD_MS, life / 2, SHORTEST_DELAY_MS)
  return Math.min(delay, LONGEST_DELAY_MS)
}
