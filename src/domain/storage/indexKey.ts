import type { Kind } from './schema'

/**
 * The form in which a value can be looked for and sorted by. Dates are negated: the newest are
 * always wanted first, and the engine reads an index much faster forwards than backwards.
 */
export function indexKey(value: unknown, kind: Kind): string | number | undefined {
  if (kind === 'dateTime') return value instanceof Date ? -value.getTime() : Infinity
  if (kind === 'bool') return value ? 1 : 0
  return typeof value === 'string' || typeof value === 'number' ? value : undefined
}
