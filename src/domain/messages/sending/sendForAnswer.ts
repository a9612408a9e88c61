import type { MessageItem } from '../MessageItem'
import type { Outbox, Outcome } from '../outbox/Outbox'

/** Where the author writes from. */
export interface Place {
  readonly outbox: Outbox
  /** They are still there. */
  readonly isActive: boolean
}

/**
 * Sends a message whose author waits for the answer. Refused, nothing of it stays: they are just being
 * told why. When they have left meanwhile, it stands in its conversation as not sent.
 */
export async function sendForAnswer(
  place: Place,
  row: MessageItem,
  mentions?: readonly string[],
): Promise<Outcome> {
  const outcome = await place.outbox.send(row, mentions)
  if (typeof outcome !== 'object') return outcome
  if (!place.isActive) return 'failed'
  place.outbox.takeBack(row, { forAll: false })
  return outcome
}
