import { notifierFamily } from '@/core/container/provider'
import { DraftNotifier } from './DraftNotifier'

/** What the user has begun is kept as long as the client runs. */
export const draftProvider = notifierFamily(
  (ref, _owner: { account: string; chatId: string }) => new DraftNotifier(() => ref.keepAlive()),
  { releaseAfter: 0 },
)
