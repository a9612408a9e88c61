const { SEED, FROM = 0, COUNT } = process.env

/** The runs of a random test: `SEED=12` plays one and tells its steps, `FROM=0 COUNT=1000` plays many. */
export function seeds(count: number): readonly number[] {
  if (SEED) return [Number(SEED)]
  return Array.from({ length: Number(COUNT ?? count) }, (_, index) => Number(FROM) + index)
}

/** A step of the one run that somebody looks at. */
export function tell(...words: unknown[]): void {
  if (SEED) process.stderr.write(`${Date.now() % 10_000_000} ${words.join(' ')}\n`)
}
