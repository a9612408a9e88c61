const PATTERN =
  /^([+-]?\d{4,6})-?(\d\d)-?(\d\d)(?:[ T](\d\d)(?::?(\d\d)(?::?(\d\d)(?:[.,](\d+))?)?)?( ?[zZ]| ?[+-]\d\d(?::?\d\d)?)?)?$/

/** Reads ISO 8601 and its compact forms. Without a zone the text means local time, a bare date too. */
export function parseDateTime(text: string): Date | undefined {
  const match = PATTERN.exec(text)
  if (!match) return undefined
  const [year = 0, month = 1, day = 1, hour = 0, minute = 0, second = 0] = match
    .slice(1, 7)
    .map((part) => Number(part ?? 0))
  const milliseconds = Number((match[7] ?? '').slice(0, 3).padEnd(3, '0'))
  const zone = match[8]?.trim()
  if (zone === undefined) {
    const date = new Date(2000, month - 1, day, hour, minute, second, milliseconds)
    date.setFullYear(year, month - 1, day)
    return date
  }
  const date = new Date(Date.UTC(2000, month - 1, day, hour, minute, second, milliseconds))
  date.setUTCFullYear(year, month - 1, day)
  return new Date(date.getTime() - zoneOffset(zone))
}

/** ISO 8601 in local time without a zone, as `parseDateTime` reads it back. */
export function localDateTimeText(date: Date): string {
  const shifted = new Date(date.getTime() - date.getTimezoneOffset() * 60_000)
  return shifted.toISOString().slice(0, -1)
}

function zoneOffset(zone: string): number {
  if (/^z$/i.test(zone)) return 0
  const [, sign, hours, minutes = '0'] = /^([+-])(\d\d):?(\d\d)?$/.exec(zone) ?? []
  const offset = (Number(hours) * 60 + Number(minutes)) * 60_000
  return sign === '-' ? -offset : offset
}
