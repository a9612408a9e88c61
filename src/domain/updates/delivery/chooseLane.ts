import type { Lane } from './Lane'

const REQUESTS_ON_BEST = 4
const REQUESTS_ON_OTHERS = 3
/** A lane with less than this share of the best one's rate would only hold up the others. */
const WORTHWHILE = 1 / 4
const REST_MS = 3_500

/** Those that have proved good, the best first. */
export const rankLanes = (lanes: readonly Lane[]): Lane[] =>
  lanes
    .filter((lane) => lane.rate > 0 && !lane.isGivenUp)
    .sort((a, b) => a.failures - b.failures || b.rate - a.rate)

/** Where the next piece would come soonest; nothing while all that are worthwhile are busy. */
export function chooseLane([best, ...others]: readonly Lane[]): Lane | undefined {
  if (!best) return undefined
  const free = others.filter(
    (lane) =>
      lane.failures === best.failures &&
      lane.rate >= best.rate * WORTHWHILE &&
      lane.requests < REQUESTS_ON_OTHERS,
  )
  return fastest(best.requests < REQUESTS_ON_BEST ? [best, ...free] : free)
}

export const fastest = (lanes: readonly Lane[]): Lane | undefined =>
  lanes.toSorted((a, b) => b.share - a.share)[0]

/** A lane that was slow or has failed once, and may have recovered since. */
export function restedLane(lanes: readonly Lane[], best: Lane): Lane | undefined {
  const restedAt = performance.now() - REST_MS
  return lanes
    .filter((lane) => lane !== best && lane.requests === 0 && !lane.isGivenUp)
    .filter((lane) => lane.failures > 0 || lane.rate < best.rate * WORTHWHILE)
    .filter((lane) => lane.restsSince <= restedAt)
    .sort((a, b) => a.restsSince - b.restsSince)[0]
}
