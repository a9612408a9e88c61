/** Server and database write "no time" as a date in year 1. */
export function shownTime(time: Date | undefined): Date | undefined {
  return time && time.getFullYear() > 1 ? time : undefined
}
