import { notifierFamily } from '@/core/container/provider'
import { DraftNotifier } from './DraftNotifier'

/** Kept as long as the client runs, so that the user finds again what they had begun. */
export const draftProvider = notifierFamily(
  (_, _owner: { account: string; chatId: string }) => new DraftNotifier(),
)
