import { asyncProvider } from '@/core/container/provider'
import { isObject } from '@/core/utils/json'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'

/** How much of what others did the server knows as unseen. */
export const momentUnreadCountProvider = asyncProvider(
  async (ref, signal) => {
    if (!ref.watch(accountProvider)) return 0
    const { code, data } = await ref.read(apiClientProvider).get('/moment/unread-count', { signal })
    if (code !== 0 || !isObject(data)) return 0
    return Math.trunc(Number(data.count)) || 0
  },
  { releaseAfter: 0 },
)
