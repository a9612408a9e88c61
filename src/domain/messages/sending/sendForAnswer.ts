import type { MessageItem } from '../MessageItem'
import type { Outbox, Outcome } from '../outbox/Outbox'

/**
 * Sends a message whose author waits for the answer. Refused, nothing of it stays: they are just being
 * told why. When nobody waits any more, a refusal stands in the conversation instead.
 */
export async function sendForAnswer(
  outbox: Outbox,
  row: MessageItem,
  mentions?: readonly string[],
): Promise<Outcome> {
  const outcome = await outbox.send(row, mentions)
  if (typeof outcome === 'object') outbox.takeBack(row, { forAll: false })
  return outcome
}
