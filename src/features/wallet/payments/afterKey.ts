import type { PadKey } from '../keypad/KeyPad'

const LONGEST_WHOLE = 8
const DECIMALS = 2

/** What stands there after a key: up to eight digits, and two behind the point. */
export function afterKey(amount: string, key: PadKey): string {
  if (key === 'delete') return amount.slice(0, -1)
  if (key === '.') return amount.includes('.') ? amount : `${amount || '0'}.`
  const [whole = '', decimals] = amount.split('.')
  const hasRoom = decimals === undefined ? whole.length < LONGEST_WHOLE : decimals.length < DECIMALS
  return hasRoom ? amount + key : amount
}
