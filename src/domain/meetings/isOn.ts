import type { Fields } from '@/core/utils/json'

/** The server writes these switches as true, 1 or "1". */
export function isOn(json: Fields, key: string): boolean {
  return json.isTrue(key) || json.anyText(key) === '1'
}
