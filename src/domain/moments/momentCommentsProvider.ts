import { notifierFamily } from '@/core/container/provider'
import { accountProvider, authServiceProvider } from '@/domain/session/authServiceProvider'
import { MomentComments } from './MomentComments'
import { momentProvider } from './momentProvider'

/** For as long as the moment is looked at. */
export const momentCommentsProvider = notifierFamily(
  (ref, id: string) => {
    ref.watch(accountProvider)
    const ownId = ref.read(authServiceProvider).user?.id ?? ''
    return new MomentComments(id, ownId, ref.notifier(momentProvider))
  },
  { releaseAfter: 0 },
)
