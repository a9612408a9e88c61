import { type Fields, JsonShapeError } from '@/core/utils/json'

/** Hundredths of the currency: sums and comparisons of decimal numbers would be wrong by a trace. */
export type Cents = number

/** The server writes amounts as decimal numbers. */
export function centsFrom(json: Fields, key: string): Cents | undefined
export function centsFrom(json: Fields, key: string, fallback: Cents): Cents
export function centsFrom(json: Fields, key: string, fallback?: Cents): Cents | undefined {
  const amount = json.number(key)
  if (amount === undefined) return fallback
  const cents = Math.round(amount * 100)
  if (!Number.isSafeInteger(cents)) throw new JsonShapeError(key, 'amount')
  return cents
}

/** How much a way to bring money in or take it out allows at once. */
export interface AmountLimits {
  readonly minAmount: Cents
  readonly maxAmount: Cents
}

export const amountLimitsFrom = (json: Fields): AmountLimits => ({
  minAmount: centsFrom(json, 'min_amount', 0),
  maxAmount: centsFrom(json, 'max_amount', 5_000_000),
})

/** For texts that tell them, in whole units. */
export const limitsShown = ({ minAmount, maxAmount }: AmountLimits) => ({
  min: decimalOf(minAmount).toFixed(0),
  max: decimalOf(maxAmount).toFixed(0),
})

export const decimalOf = (cents: Cents): number => cents / 100

export const moneyText = (cents: Cents): string => `¥${decimalOf(cents).toFixed(2)}`

/**
 * What stands in a field for an amount once people have typed or pasted something: up to nine digits, and
 * two behind the point. Many phones offer a comma and no point; other commas only group the digits.
 */
export function tidyAmount(text: string): string {
  const plain = text
    // Turns full-width signs into plain ones, all but the full stop.
    .normalize('NFKC')
    .replaceAll('。', '.')
    .replace(/[¥\s]/g, '')
    .replace(/,(?=\d{0,2}(?!\d))/, '.')
    .replace(/,|\.(?=\d{3}\.)/g, '')
    .replace(/^\./, '0.')
  return /^\d{0,9}(?:\.\d{0,2})?/.exec(plain)?.[0] ?? ''
}

/** What somebody has typed: digits with at most two decimals, and nothing else. */
export function parseAmount(text: string): Cents | undefined {
  const [, whole, decimals = ''] = /^(\d{1,9})(?:\.(\d{0,2}))?$/.exec(text.trim()) ?? []
  if (whole === undefined) return undefined
  return Number(whole) * 100 + Number(decimals.padEnd(2, '0'))
}
