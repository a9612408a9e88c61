import { parseDateTime } from '@/core/utils/dates'
import type { Fields } from '@/core/utils/json'

/** A time that may be missing: the server writes "never" as the first day of year 1. */
export function optionalServerDate(json: Fields, key: string): Date | undefined {
  const date = parseDateTime(json.anyText(key, '').trim())
  return date && date.getFullYear() > 1 ? date : undefined
}
