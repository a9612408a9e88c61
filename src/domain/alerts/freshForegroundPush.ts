import { Fields, type JsonObject } from '@/core/utils/json'
import { FRESH_FOR_MS } from './socketNotification'

/** Whether a push tells of a message that has just been written, by the server's clock. */
export function freshForegroundPush(push: JsonObject, now: number): boolean {
  const data = new Fields(push)
  const age = Math.abs(now - data.looseInteger('sent_at_ms', Number.NEGATIVE_INFINITY))
  return age <= FRESH_FOR_MS && push.type === 'new_message' && Boolean(data.anyText('message_id'))
}
