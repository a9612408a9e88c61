import { LocalStoreService } from '@/domain/storage/LocalStoreService'
import { fromApiMessage } from '../fromApiMessage'
import { persistMessageItemsToLocalStore } from '../list/persistMessageItemsToLocalStore'
import type { QueueOutcome } from './OfflineMessageQueue'

const FAILURE = '[App] Failed to mark offline message failed'

/** Lets a conversation that is opened later show what has become of its message. */
export async function storeOutcome({ queued, sent }: QueueOutcome): Promise<void> {
  const { id, owner } = queued
  if (sent) return persistMessageItemsToLocalStore(owner, [fromApiMessage(sent, owner)])
  await LocalStoreService.instance.use(owner, FAILURE, (database) =>
    database.writeTransaction(async () => {
      const row = await database.messageModels.get(id)
      if (!row) return
      row.status = 'failed'
      await database.messageModels.put([row])
    }),
  )
}
