import type { Fields, JsonObject } from '@/core/utils/json'

/** The quoted message of a reply, as the server knows it. */
export interface ReplyInfo {
  readonly msgId: string
  readonly senderId: string
  readonly senderName: string
  /** The quoted text. */
  readonly content: string
}

export const ReplyInfo = {
  fromJson: (json: Fields): ReplyInfo => ({
    msgId: json.text('msg_id', ''),
    senderId: json.text('sender_id', ''),
    senderName: json.text('sender_name', ''),
    content: json.text('content', ''),
  }),

  toJson: ({ msgId, senderId, senderName, content }: ReplyInfo): JsonObject => ({
    msg_id: msgId,
    sender_id: senderId,
    sender_name: senderName,
    content,
  }),
}
