import { provider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import type { UnsentComment } from './MomentComments'

/** What the signed-in user could not say, by the moment's id. */
export const unsentCommentsProvider = provider((ref) => {
  ref.watch(accountProvider)
  return new Map<string, UnsentComment>()
})
