export function startOfDay(time: Date): Date {
  return new Date(time.getFullYear(), time.getMonth(), time.getDate())
}

/** The longest day of a year; milliseconds. */
const LONGEST_DAY_MS = 25 * 3_600_000

/** Asked for every message of a conversation, so it makes no new dates. */
export function isSameDay(a: Date, b: Date): boolean {
  return Math.abs(a.getTime() - b.getTime()) < LONGEST_DAY_MS && a.getDate() === b.getDate()
}
