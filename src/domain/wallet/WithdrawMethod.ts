import type { Fields } from '@/core/utils/json'
import { type Cents, centsFrom } from './money'
import { type PayoutField, parsePayoutFields } from './PayoutField'

/** A way to take money out. */
export interface WithdrawMethod {
  readonly id: number
  readonly name: string
  /** `alipay`, `wechat`, `bank` or another word. */
  readonly icon: string
  readonly fields: readonly PayoutField[]
  readonly minAmount: Cents
  readonly maxAmount: Cents
  /** In percent. */
  readonly fee: number
  readonly isOffered: boolean
}

const HIGHEST_AMOUNT = 5_000_000

export function withdrawMethodFromJson(json: Fields): WithdrawMethod {
  const name = json.text('name', '')
  const fields = readFields(json.text('fields', '[]'))
  return {
    id: json.integer('id', 0),
    name,
    icon: json.text('icon') ?? name.toLowerCase(),
    fields: fields ?? [],
    minAmount: centsFrom(json, 'min_amount', 0),
    maxAmount: centsFrom(json, 'max_amount', HIGHEST_AMOUNT),
    fee: json.number('fee') ?? 0,
    isOffered: json.integer('status', 1) === 1 && fields !== undefined,
  }
}

function readFields(text: string): readonly PayoutField[] | undefined {
  try {
    return parsePayoutFields(text)
  } catch (error) {
    console.debug('[Withdraw] Parse form fields error:', error)
    return undefined
  }
}
