import type { ChatType } from '../services/chat/models/ChatType'
import { anyText, isObject, type JsonObject, looseInteger, parseJson } from './json'

const FRESH_MS = 30_000

const chatTypes = new Map<string | undefined, ChatType>([
  ['private', 'private'],
  ['group', 'group'],
  ['channel', 'channel'],
  ['1', 'private'],
  ['2', 'group'],
  ['3', 'channel'],
])

/** A push's fields; those in `data`, an object or its text, count first. */
export function pushPayload(payload: JsonObject): JsonObject {
  const data = typeof payload.data === 'string' ? parsed(payload.data) : payload.data
  return isObject(data) ? { ...payload, ...data } : payload
}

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

/** Whether a push tells of a message that was sent just now. */
export function freshForegroundPush(payload: JsonObject, now = Date.now()): boolean {
  const sentAt = looseInteger(payload.sent_at_ms)
  if (sentAt === undefined || Math.abs(now - sentAt) > FRESH_MS) return false
  return payload.type === 'new_message' && !!anyText(payload.message_id)
}

interface LiveMessage {
  /** The uuid of the signed-in user. */
  readonly recipient: string
  readonly chatId: string
  readonly chatType: ChatType
  readonly messageId: string
  readonly body: string
  readonly silent: boolean
  readonly createdAt: Date
  /** For this kind of conversation. */
  readonly notificationsOn: boolean
  /** A conversation that nobody knows counts as muted. */
  readonly muted: boolean
  /** The system tells of new messages itself. */
  readonly systemAlerts: boolean
}

/** The notification for a message that came over the live connection while the client was away. */
export function socketNotification(message: LiveMessage, now = Date.now()): JsonObject | undefined {
  const { recipient, chatId, messageId, createdAt } = message
  if (message.systemAlerts || message.muted || !message.notificationsOn) return undefined
  if (!recipient || !chatId || !messageId) return undefined
  if (Math.abs(now - createdAt.getTime()) > FRESH_MS) return undefined
  return {
    recipient_uuid: recipient,
    chat_id: chatId,
    chat_type: message.chatType,
    message_id: messageId,
    body: message.body,
    silent: message.silent,
  }
}

function parsed(text: string): unknown {
  try {
    return parseJson(text)
  } catch {
    return undefined
  }
}
