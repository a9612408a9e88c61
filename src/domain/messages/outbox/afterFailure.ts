import { type ApiResponse, isUnanswered } from '@/domain/api/ApiResponse'
import { isRefused } from '@/domain/api/isRefused'
import { answerIn } from './BadAnswer'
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
  if (hadNoChance(answer)) return { stage, tries, outcome: 'waits' }
  if (tries + 1 < MAX_TRIES) return { stage, tries: tries + 1, outcome: 'waits' }
  return { stage: 'failed', tries, outcome: 'failed' }
}

/**
 * Nothing was said about the message itself: there was no answer, or only a gateway's while the server starts
 * anew; the session had ended; too many messages came at once.
 */
function hadNoChance(answer: ApiResponse): boolean {
  const isSilence = answer.code < 0 || (answer.isForeign && isUnanswered(answer))
  return isSilence || [401, 408, 429].includes(answer.code)
}
