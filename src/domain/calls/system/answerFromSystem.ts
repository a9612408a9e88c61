import type { Phone } from '../Phone'
import type { AnswerOptions } from '../steps/answerCall'

/** Nobody sees a page of the client yet: the call gets its own, or the user is told why not. */
export async function answerFromSystem(phone: Phone, options?: AnswerOptions): Promise<boolean> {
  if (phone.state.state !== 'incoming') return false
  const isAnswered = await phone.acceptCall(options)
  const { errorMessage } = phone.state
  if (isAnswered) phone.onCallAccepted?.()
  else if (!phone.isBusy && errorMessage) phone.onCallFailed?.(errorMessage)
  return isAnswered
}
