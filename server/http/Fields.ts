/*
 * Wraps loosely typed values and hands them out by name with a checked type. Each reader first
 * asks `has`, then either returns the value or throws a `Refusal` with code 400. The plain readers
 * refuse an absent field, the optional ones return undefined, and `integer` and `texts` can fall
 * back on a default.
 */
import { Refusal } from './Refusal'

/** Reads the fields of a body or a query, and refuses the request when one has a wrong type. */
export class Fields {
  constructor(readonly values: Readonly<Record<string, unknown>>) {}

  has(name: string): boolean {
    // Null counts as absent, while false, 0 and an empty string count as given.
    return this.values[name] !== undefined && this.values[name] !== null
  }

  text(name: string): string {
    const value = this.optionalText(name)
    // An empty string is refused as missing here, though `optionalText` returns it.
    if (value === undefined || value === '') throw missing(name)
    return value
  }

  optionalText(name: string): string | undefined {
    if (!this.has(name)) return undefined
    const value = this.values[name]
    if (typeof value !== 'string') throw malformed(name)
    return value
  }

  integer(name: string, fallback?: number): number {
    if (!this.has(name)) {
      if (fallback === undefined) throw missing(name)
      return fallback
    }
    const value = Number(this.values[name])
    // Numbers may come as text, since query values do: '42' gives 42, while '1.5' and 'abc' are
    // refused. The empty string needs its own test because `Number('')` is 0.
    if (!Number.isSafeInteger(value) || this.values[name] === '') throw malformed(name)
    return value
  }

  flag(name: string): boolean {
    if (!this.has(name)) throw missing(name)
    return this.optionalFlag(name) ?? false
  }

  optionalFlag(name: string): boolean | undefined {
    if (!this.has(name)) return undefined
    const value = this.values[name]
    // The text 'true' is refused, so a flag works in a JSON body but not in a query.
    if (typeof value !== 'boolean') throw malformed(name)
    return value
  }

  texts(name: string): string[] {
    if (!this.has(name)) return []
    const value = this.values[name]
    if (!Array.isArray(value)) throw malformed(name)
    if (!value.every((item) => typeof item === 'string')) throw malformed(name)
    return value
  }

  object(name: string): Record<string, unknown> {
    const value = this.optionalObject(name)
    if (!value) throw missing(name)
    return value
  }

  optionalObject(name: string): Record<string, unknown> | undefined {
    if (!this.has(name)) return undefined
    const value = this.values[name]
    if (typeof value !== 'object' || Array.isArray(value)) throw malformed(name)
    return value as Record<string, unknown>
  }
}

const invalid = (detail: string) => new Refusal(400, '参数错误', { data: { detail } })
const missing = (name: string) => invalid(`missing: ${name}`)
const malformed = (name: string) => invalid(`wrong type: ${name}`)
