import type { Fields } from '@/core/utils/json'
import { type AmountLimits, amountLimitsFrom } from './money'

/** A way to bring money in by hand: the user pays outside, and somebody confirms it. */
export interface RechargeMethod extends AmountLimits {
  readonly id: number
  readonly name: string
  /** `qrcode`, `bank` or another word. */
  readonly type: string
  readonly qrcodeUrl: string
  /** Often a JSON object with the account's facts. */
  readonly accountInfo: string
  readonly remark: string
}

export function rechargeMethodFromJson(json: Fields): RechargeMethod {
  return {
    id: json.integer('id', 0),
    name: json.text('name', ''),
    type: json.text('type', 'manual'),
    qrcodeUrl: json.text('qrcode_url', ''),
    accountInfo: json.text('account_info', ''),
    ...amountLimitsFrom(json),
    remark: json.text('remark', ''),
  }
}
