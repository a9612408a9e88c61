/** Movements that many drawings share; each begins and ends alike, so that it can run for ever. */

/** The same values several times over, in the time of once. */
export const repeated = (times, steps) =>
  Object.fromEntries(
    Array.from({ length: times }, (_, round) =>
      Object.entries(steps).map(([time, value]) => [(round + Number(time)) / times, value]),
    ).flat(),
  )

/** Swings to both sides of its place. */
export const sway = (degrees, at) => ({
  at,
  turn: { 0: -degrees, 0.5: degrees, 1: -degrees },
})

/** Goes somewhere and comes back. */
export const hover = (x, y) => ({
  move: { 0: [0, 0], 0.5: [x, y], 1: [0, 0] },
})

export const nod = hover(0, 4)

/** Jumps and lands softly. */
export const bounce = (height = 8, at = [50, 94]) => ({
  at,
  move: { 0: [0, 0], 0.35: [0, -height], 0.6: [0, 0], 1: [0, 0] },
  scale: {
    0: [1.04, 0.95],
    0.2: [0.98, 1.03],
    0.55: [1, 1],
    0.66: [1.05, 0.94],
    0.82: [1, 1],
    1: [1.04, 0.95],
  },
})

export const pulse = (size, at, times = 1) => ({
  at,
  scale: repeated(times, { 0: 1, 0.5: size, 1: 1 }),
})

/** Trembles sideways. */
export const shake = (width, times = 6) => ({
  move: repeated(times, { 0: [0, 0], 0.25: [width, 0], 0.75: [-width, 0], 1: [0, 0] }),
})

/** Shuts for a moment. */
export const blink = (at, time = 0.5) => ({
  at,
  scale: { 0: [1, 1], [time - 0.05]: [1, 1], [time]: [1, 0.1], [time + 0.05]: [1, 1], 1: [1, 1] },
})

/** Comes up, goes its way and is gone. `from` and `until` are times. */
export const drift = (x, y, from = 0, until = 1, at = [50, 50]) => ({
  at,
  move: { [from]: [0, 0], [until]: [x, y] },
  fade: {
    [from]: 0,
    [from + (until - from) * 0.25]: 1,
    [from + (until - from) * 0.7]: 1,
    [until]: 0,
  },
})

/** Grows out of nothing and vanishes. */
export const twinkle = (at, from = 0, until = 1) => ({
  at,
  scale: { [from]: 0, [(from + until) / 2]: 1, [until]: 0 },
})
