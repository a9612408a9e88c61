import { isRefused } from '@/domain/chatService/isRefused'
import { answerIn } from '../sending/SendFailure'
import type { Outcome } from './Outbox'
import type { Outgoing } from './Outgoing'

/** Answers of "not now" in a row, after which the author has to send the message again. */
const MAX_TRIES = 3

interface Fate extends Pick<Outgoing, 'stage' | 'tries'> {
  readonly outcome: Outcome
}

/** What becomes of a message whose attempt has failed. */
export function afterFailure({ stage, tries }: Outgoing, error: unknown): Fate {
  const answer = answerIn(error)
  // Its file is gone, or is not what it seemed to be.
  if (!answer) return { stage: 'failed', tries, outcome: 'failed' }
  if (isRefused(answer)) return { stage: 'failed', tries, outcome: { refused: answer.message } }
  // A lost answer, a session that has ended, too many messages at once: none says anything about this one.
  if (answer.code !== 0 && answer.code < 500) return { stage, tries, outcome: 'waits' }
  if (tries + 1 < MAX_TRIES) return { stage, tries: tries + 1, outcome: 'waits' }
  return { stage: 'failed', tries, outcome: 'failed' }
}
