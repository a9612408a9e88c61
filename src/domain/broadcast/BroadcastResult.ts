/**
 * What became of one recipient's message, in the order in which they are counted up. `queued` waits for
 * the network, `failed` was not sent; of `unknown` nobody can tell before the server has been asked.
 */
export const broadcastResults = ['sent', 'queued', 'failed', 'unknown', 'pending'] as const

export type BroadcastResult = (typeof broadcastResults)[number]

export function isBroadcastResult(value: unknown): value is BroadcastResult {
  return broadcastResults.includes(value as BroadcastResult)
}
