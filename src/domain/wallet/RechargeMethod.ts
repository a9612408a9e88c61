import type { Fields } from '@/core/utils/json'
import { type Cents, centsFrom } from './money'

/** A way to bring money in by hand: the user pays outside, and somebody confirms it. */
export interface RechargeMethod {
  readonly id: number
  readonly name: string
  /** `qrcode`, `bank` or another word. */
  readonly type: string
  readonly qrcodeUrl: string
  /** Often a JSON object with the account's facts. */
  readonly accountInfo: string
  readonly minAmount: Cents
  readonly maxAmount: Cents
  readonly remark: string
}

const HIGHEST_AMOUNT = 5_000_000

export function rechargeMethodFromJson(json: Fields): RechargeMethod {
  return {
    id: json.integer('id', 0),
    name: json.text('name', ''),
    type: json.text('type', 'manual'),
    qrcodeUrl: json.text('qrcode_url', ''),
    accountInfo: json.text('account_info', ''),
    minAmount: centsFrom(json, 'min_amount', 0),
    maxAmount: centsFrom(json, 'max_amount', HIGHEST_AMOUNT),
    remark: json.text('remark', ''),
  }
}
