import type { Texts } from '@/core/i18n/localized'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'

/** The same reply with a message that can be shown; the fallback says what did not work. */
export function localizeReply<T>(reply: ApiResponse<T>, fallback: Texts): ApiResponse<T> {
  return { ...reply, message: localizeServerMessage(reply.message, fallback) }
}
