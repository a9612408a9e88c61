import type { Fields } from '@/core/utils/json'
import { avatarFrom } from './avatarFrom'
import { type Cents, centsFrom, decimalOf } from './money'
import { type SentPayment, sentPaymentFromJson, sentPaymentToJson } from './SentPayment'

const closed = ['accepted', 'rejected', 'expired'] as const

/** `pending` until the receiver has taken it; after `rejected` and `expired` the sender has it back. */
export type TransferStatus = 'pending' | (typeof closed)[number]

/** Money from one person to another. */
export interface TransferInfo extends SentPayment {
  readonly receiverId: string
  readonly receiverName: string
  readonly receiverAvatar?: string | undefined
  readonly amount: Cents
  readonly remark?: string | undefined
  readonly status: TransferStatus
}

export function transferFromJson(json: Fields): TransferInfo {
  const status = json.text('status')
  return {
    ...sentPaymentFromJson(json),
    receiverId: json.text('receiver_id', ''),
    receiverName: json.text('receiver_name', ''),
    receiverAvatar: avatarFrom(json, 'receiver_avatar'),
    amount: centsFrom(json, 'amount', 0),
    remark: json.text('remark'),
    status: closed.find((known) => known === status) ?? 'pending',
  }
}

/** As it stands in the message of the chat. */
export function transferToJson(transfer: TransferInfo): object {
  return sentPaymentToJson(transfer, {
    receiver_id: transfer.receiverId,
    receiver_name: transfer.receiverName,
    receiver_avatar: transfer.receiverAvatar ?? null,
    amount: decimalOf(transfer.amount),
    remark: transfer.remark ?? null,
    status: transfer.status,
  })
}
