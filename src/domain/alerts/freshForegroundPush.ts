import { Fields, type JsonObject } from '@/core/utils/json'
import { FRESH_FOR_MS } from './socketNotification'

/** Whether a push tells of a message that has just been written. */
export function freshForegroundPush(push: JsonObject): boolean {
  const data = new Fields(push)
  const age = Math.abs(Date.now() - data.looseInteger('sent_at_ms', Number.NEGATIVE_INFINITY))
  return age <= FRESH_FOR_MS && push.type === 'new_message' && Boolean(data.anyText('message_id'))
}
