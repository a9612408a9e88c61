import { Fields, isObject, type JsonObject } from '@/core/utils/json'

const FRESH_FOR_MS = 45_000
const MAX_EVENTS = 60
const LAST_TIME_MS = 8_639_999_999_999_999

interface GetuiEvent {
  /** As a time stamp. */
  readonly at: number
  readonly code: string
}

/** What the push service on the phone says of itself. Times are time stamps, 0 when there is none. */
export interface GetuiDiagnostics {
  readonly online: boolean | undefined
  readonly checkedAt: number
  readonly receivedAt: number
  readonly hasCid: boolean
  readonly hwTokenSubmitted: boolean | undefined
  readonly notificationsEnabled: boolean | undefined
  readonly error: string
  readonly mergeAvailable: boolean
  readonly mergeEnabled: boolean
  readonly mergeApplied: boolean
  readonly mergeError: boolean
  readonly events: readonly GetuiEvent[]
}

export function readGetuiDiagnostics(source: JsonObject): GetuiDiagnostics {
  const json = new Fields(source)
  const maybe = (key: string) => (typeof source[key] === 'boolean' ? source[key] : undefined)
  const events = Array.isArray(source.events) ? source.events.slice(0, MAX_EVENTS) : []
  return {
    online: maybe('online'),
    checkedAt: json.looseInteger('checked_at', 0),
    receivedAt: json.looseInteger('received_at', 0),
    hasCid: json.isTrue('has_cid'),
    hwTokenSubmitted: maybe('hw_token_submitted'),
    notificationsEnabled: maybe('notifications_enabled'),
    error: json.anyText('error', ''),
    mergeAvailable: json.isTrue('merge_available'),
    mergeEnabled: json.isTrue('merge_enabled'),
    mergeApplied: json.isTrue('merge_applied'),
    mergeError: json.isTrue('merge_error'),
    events: events.filter(isEvent),
  }
}

function isEvent(entry: unknown): entry is GetuiEvent {
  if (!isObject(entry) || typeof entry.code !== 'string') return false
  const { at } = entry
  return typeof at === 'number' && Number.isInteger(at) && at >= 1 && at <= LAST_TIME_MS
}

/** Whether the phone is connected; undefined when that is not known for now. */
export function onlineNow({ online, checkedAt, error }: GetuiDiagnostics): boolean | undefined {
  const age = Date.now() - checkedAt
  const isFresh = checkedAt > 0 && age >= 0 && age <= FRESH_FOR_MS
  return isFresh && (error === '' || error === 'invalid_payload') ? online : undefined
}
