import { delay } from '@/core/utils/delay'

const LIMIT_MS = 8_000
const LOOK_PERIOD_MS = 50
const ATTEMPTS = 2

/** Waits for a connection before something that needs it at once; answers whether there is one. */
export async function waitForWebSocketReady(
  isReady: () => boolean,
  attempt: () => Promise<void>,
): Promise<boolean> {
  const start = performance.now()
  const left = () => start + LIMIT_MS - performance.now()
  for (let round = 1; !isReady(); round++) {
    if (left() <= 0) return false
    if (round <= ATTEMPTS) await Promise.race([attempt(), delay(left())])
    if (!isReady()) await delay(Math.min(LOOK_PERIOD_MS, left()))
  }
  return true
}
