import { localized, type Texts } from '@/core/i18n/localized'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'

/** Why the user did not get what they asked for. A reply that is only empty still says "success". */
export const failureText = ({ code, message }: ApiResponse, fallback: Texts): string =>
  code === 0 ? localized(fallback) : localizeServerMessage(message, fallback)
