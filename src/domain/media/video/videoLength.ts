import { delay } from '@/core/utils/delay'
import { lookIntoVideo } from '@/platform/lookIntoVideo'

const PATIENCE_MS = 1_000

/** Milliseconds; undefined when this device cannot tell. */
export async function videoLength(video: Blob): Promise<number | undefined> {
  const length = lookIntoVideo(video, ({ duration }) => Math.round(duration * 1000)).catch(() => 0)
  const known = await Promise.race([length, delay(PATIENCE_MS)])
  // What was recorded in a browser may name no end.
  return known && Number.isFinite(known) ? known : undefined
}
