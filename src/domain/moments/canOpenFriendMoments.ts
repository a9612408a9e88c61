import { asyncFamily } from '@/core/container/provider'
import { isObject } from '@/core/utils/json'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'

/** Whether the user may see what this friend posts; the argument is the contact's `stableKey`. */
export const canOpenFriendMoments = asyncFamily(
  async (ref, friendKey: string, signal) => {
    if (!ref.watch(accountProvider) || !friendKey) return false
    const query = { user_id: friendKey }
    const { code, data } = await ref
      .read(apiClientProvider)
      .get('/user/blocked/check', { query, signal })
    return code === 0 && isObject(data) && data.is_blocked === false
  },
  { releaseAfter: 0 },
)
