import { asyncProvider } from '@/core/container/provider'
import { Fields } from '@/core/utils/json'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { membershipBundleFromJson } from './MembershipBundle'

/** What the signed-in user has, and what can be bought. */
export const membershipProvider = asyncProvider(
  async (ref, signal) => {
    ref.watch(accountProvider)
    const { code, data, message } = await ref.read(apiClientProvider).get('/wallet/membership', {
      signal,
      read: (value) => membershipBundleFromJson(Fields.of(value)),
    })
    if (code !== 0 || !data) throw new Error(message)
    return data
  },
  { releaseAfter: 0 },
)
