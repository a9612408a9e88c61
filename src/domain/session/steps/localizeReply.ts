import { localized, type Texts } from '@/core/i18n/localized'
import { type ApiResponse, isOffline } from '@/domain/api/ApiResponse'

/** The same reply with a message that can be shown; the fallback says what did not work. */
export async function localizeReply<T>(
  reply: ApiResponse<T>,
  fallback: Texts,
): Promise<ApiResponse<T>> {
  if (reply.code === 0 || isOffline(reply)) return reply
  return { ...reply, message: await translate(reply.message, fallback) }
}

/** All that the server may say is a long list: the sign-in page does not wait for it. */
async function translate(message: string, fallback: Texts): Promise<string> {
  try {
    const { localizeServerMessage } = await import('@/domain/api/localizeServerMessage')
    return localizeServerMessage(message, fallback)
  } catch {
    return localized(fallback)
  }
}
