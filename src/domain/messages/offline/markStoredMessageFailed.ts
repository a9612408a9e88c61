import { LocalStoreService } from '@/domain/storage/LocalStoreService'
import type { OfflineMessage } from './OfflineMessage'

const FAILURE = '[App] Failed to mark offline message failed'

/** Lets a conversation that is opened later show that its message was never sent. */
export async function markStoredMessageFailed({ id, owner }: OfflineMessage): Promise<void> {
  await LocalStoreService.instance.use(owner, FAILURE, (database) =>
    database.writeTransaction(async () => {
      const row = await database.messageModels.get(id)
      if (!row) return
      row.status = 'failed'
      await database.messageModels.put([row])
    }),
  )
}
