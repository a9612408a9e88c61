import type { Fields } from '@/core/utils/json'
import { type Cents, centsFrom } from './money'

const types = [
  'recharge',
  'withdraw',
  'transfer_out',
  'transfer_in',
  'red_packet_send',
  'red_packet_receive',
  'refund',
  'admin_recharge',
  'admin_deduct',
  'membership_purchase',
  'recharge_rejected',
] as const

export type TransactionType = (typeof types)[number] | 'unknown'

/** One entry of the ledger. The amount has no sign: the type tells where the money went. */
export interface Transaction {
  readonly id: number
  readonly type: TransactionType
  readonly amount: Cents
  readonly remark?: string | undefined
  readonly createdAt: Date
}

export function transactionFromJson(json: Fields): Transaction {
  return {
    id: json.integer('id', 0),
    type: typeFrom(json.text('type', '')),
    amount: centsFrom(json, 'amount', 0),
    remark: json.text('remark'),
    createdAt: json.date('created_at') ?? new Date(),
  }
}

function typeFrom(text: string): TransactionType {
  const type = types.find((known) => known === text)
  if (!type) console.debug('[Wallet] Unknown transaction type:', text)
  return type ?? 'unknown'
}

const income: readonly TransactionType[] = [
  'recharge',
  'transfer_in',
  'red_packet_receive',
  'refund',
  'admin_recharge',
]

export const isIncome = ({ type }: Transaction): boolean => income.includes(type)
