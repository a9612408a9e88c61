import type { Fields } from '@/core/utils/json'
import { avatarFrom } from './avatarFrom'
import { type Cents, centsFrom, decimalOf } from './money'

const closed = ['accepted', 'rejected', 'expired'] as const

/** `pending` until the receiver has taken it; after `rejected` and `expired` the sender has it back. */
export type TransferStatus = 'pending' | (typeof closed)[number]

/** Money from one person to another. */
export interface TransferInfo {
  readonly id: string
  readonly senderId: string
  readonly senderName: string
  readonly senderAvatar?: string | undefined
  readonly receiverId: string
  readonly receiverName: string
  readonly receiverAvatar?: string | undefined
  readonly amount: Cents
  readonly remark?: string | undefined
  readonly status: TransferStatus
  readonly expiredAt?: Date | undefined
  readonly createdAt: Date
}

export function transferFromJson(json: Fields): TransferInfo {
  const status = json.text('status')
  return {
    id: json.text('id', ''),
    senderId: json.text('sender_id', ''),
    senderName: json.text('sender_name', ''),
    senderAvatar: avatarFrom(json, 'sender_avatar'),
    receiverId: json.text('receiver_id', ''),
    receiverName: json.text('receiver_name', ''),
    receiverAvatar: avatarFrom(json, 'receiver_avatar'),
    amount: centsFrom(json, 'amount', 0),
    remark: json.text('remark'),
    status: closed.find((known) => known === status) ?? 'pending',
    expiredAt: json.date('expired_at'),
    createdAt: json.date('created_at') ?? new Date(),
  }
}

/** As it stands in the message of the chat. */
export function transferToJson(transfer: TransferInfo): object {
  return {
    id: transfer.id,
    sender_id: transfer.senderId,
    sender_name: transfer.senderName,
    sender_avatar: transfer.senderAvatar ?? null,
    receiver_id: transfer.receiverId,
    receiver_name: transfer.receiverName,
    receiver_avatar: transfer.receiverAvatar ?? null,
    amount: decimalOf(transfer.amount),
    remark: transfer.remark ?? null,
    status: transfer.status,
    expired_at: transfer.expiredAt?.toISOString() ?? null,
    created_at: transfer.createdAt.toISOString(),
  }
}
