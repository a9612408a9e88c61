import { localDateTimeText } from './dates'

/** The day as in 03-07; with its year when that is not the present one. */
export function dayText(time: Date, now: Date): string {
  const date = localDateTimeText(time).slice(0, '2026-03-07'.length)
  return time.getFullYear() === now.getFullYear() ? date.slice('2026-'.length) : date
}
