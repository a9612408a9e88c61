import type { ChatType } from '@/domain/kinds/ChatType'

/** Older messages have been seen elsewhere, or announced by a push. */
export const FRESH_FOR_MS = 30_000

/** The request for a notification, as the native code reads it. */
export interface SocketNotification {
  readonly recipient_uuid: string
  readonly chat_id: string
  readonly chat_type: ChatType
  readonly message_id: string
  readonly body: string
  readonly silent: boolean
}

interface Situation {
  /** By the server's clock: the device's own may be wrong. */
  readonly now: number
  readonly createdAt: Date
  /** The user wants to hear of this kind of conversation. */
  readonly isEnabled: boolean
  readonly isMuted: boolean
  /** The system announces messages by itself, through its pushes. */
  readonly usesSystemAlerts: boolean
}

/** The notification of a message that came while the app was not in front, if there should be one. */
export function socketNotification(
  request: SocketNotification,
  { now, createdAt, isEnabled, isMuted, usesSystemAlerts }: Situation,
): SocketNotification | undefined {
  const isFresh = Math.abs(now - createdAt.getTime()) <= FRESH_FOR_MS
  const isComplete = request.recipient_uuid && request.chat_id && request.message_id
  const isWanted = isEnabled && !isMuted && !usesSystemAlerts
  return isFresh && isComplete && isWanted ? request : undefined
}
