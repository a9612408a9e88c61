import { anyText, type JsonObject } from '@/core/utils/json'
import type { ChatType } from '@/domain/kinds/ChatType'

const chatTypes = new Map<string | undefined, ChatType>([
  ['private', 'private'],
  ['group', 'group'],
  ['channel', 'channel'],
  ['1', 'private'],
  ['2', 'group'],
  ['3', 'channel'],
])

export function notificationChatType(value: unknown): ChatType | undefined {
  return chatTypes.get(anyText(value)?.toLowerCase())
}

/** A push that names nobody is for the user only when the user knows the conversation. */
export function notificationBelongsTo(
  payload: JsonObject,
  account: string,
  isKnownChat: boolean,
): boolean {
  if (!account) return false
  return payload.recipient_uuid == null ? isKnownChat : payload.recipient_uuid === account
}
