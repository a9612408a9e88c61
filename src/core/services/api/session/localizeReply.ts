import type { Texts } from '../../../i18n/localized'
import { localizeServerMessage } from '../../../i18n/localizeServerMessage'
import type { ApiResponse } from '../ApiResponse'

/** The same reply with a message that can be shown; the fallback says what did not work. */
export function localizeReply<T>(reply: ApiResponse<T>, fallback: Texts): ApiResponse<T> {
  return { ...reply, message: localizeServerMessage(reply.message, fallback) }
}
