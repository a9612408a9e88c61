import type { Fields } from '@/core/utils/json'
import { type AmountLimits, amountLimitsFrom } from './money'
import { type PayoutField, parsePayoutFields } from './PayoutField'

/** A way to take money out. */
export interface WithdrawMethod extends AmountLimits {
  readonly id: number
  readonly name: string
  /** `alipay`, `wechat`, `bank` or another word. */
  readonly icon: string
  readonly fields: readonly PayoutField[]
  /** In percent. */
  readonly fee: number
  readonly isOffered: boolean
}

export function withdrawMethodFromJson(json: Fields): WithdrawMethod {
  const name = json.text('name', '')
  const fields = readFields(json.text('fields', '[]'))
  return {
    id: json.integer('id', 0),
    name,
    icon: json.text('icon') ?? name.toLowerCase(),
    fields: fields ?? [],
    ...amountLimitsFrom(json),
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
