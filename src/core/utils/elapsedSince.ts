const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const DAY_MS = 24 * HOUR_MS

const units = [
  ['days', DAY_MS],
  ['hours', HOUR_MS],
  ['minutes', MINUTE_MS],
] as const

export interface Elapsed {
  readonly unit: 'moments' | 'minutes' | 'hours' | 'days'
  readonly count: number
}

/** How long ago something was, in the largest unit of which a whole one has passed. */
export function elapsedSince(time: Date): Elapsed {
  const elapsed = Date.now() - time.getTime()
  for (const [unit, length] of units) {
    if (elapsed >= length) return { unit, count: Math.floor(elapsed / length) }
  }
  return { unit: 'moments', count: 0 }
}
