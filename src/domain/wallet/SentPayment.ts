import type { Fields } from '@/core/utils/json'
import { avatarFrom } from './avatarFrom'

/** What a red packet and a transfer have in common. */
export interface SentPayment {
  readonly id: string
  readonly senderId: string
  readonly senderName: string
  readonly senderAvatar?: string | undefined
  readonly expiredAt?: Date | undefined
  readonly createdAt: Date
}

export function sentPaymentFromJson(json: Fields): SentPayment {
  return {
    id: json.text('id', ''),
    senderId: json.text('sender_id', ''),
    senderName: json.text('sender_name', ''),
    senderAvatar: avatarFrom(json, 'sender_avatar'),
    expiredAt: json.date('expired_at'),
    createdAt: json.date('created_at') ?? new Date(),
  }
}

/** As it stands in the message of the chat, with what only this kind of payment says of itself. */
export function sentPaymentToJson(payment: SentPayment, details: object): object {
  return {
    id: payment.id,
    sender_id: payment.senderId,
    sender_name: payment.senderName,
    sender_avatar: payment.senderAvatar ?? null,
    ...details,
    expired_at: payment.expiredAt?.toISOString() ?? null,
    created_at: payment.createdAt.toISOString(),
  }
}
