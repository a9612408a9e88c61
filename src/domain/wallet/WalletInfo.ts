import type { Fields } from '@/core/utils/json'
import { type Cents, centsFrom } from './money'

export interface WalletInfo {
  /** The wallet's own number; below 1 it cannot pay yet. */
  readonly id: number
  readonly balance: Cents
  readonly hasPayPassword: boolean
  readonly isLocked: boolean
}

export function walletInfoFromJson(json: Fields): WalletInfo {
  return {
    id: json.integer('id', 0),
    balance: centsFrom(json, 'balance', 0),
    hasPayPassword: json.boolean('has_pay_password', false),
    isLocked: json.boolean('is_locked', false),
  }
}
