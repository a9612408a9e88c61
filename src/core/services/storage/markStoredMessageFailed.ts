import { LocalStoreService } from './LocalStoreService'
import type { OfflineMessage } from './OfflineMessage'

/** Lets a conversation that is opened later show that its message was never sent. */
export async function markStoredMessageFailed({ id, owner }: OfflineMessage): Promise<void> {
  const database = LocalStoreService.instance.databaseOf(owner)
  try {
    await database?.writeTransaction(async () => {
      const row = await database.messageModels.get(id)
      if (!row) return
      row.status = 'failed'
      await database.messageModels.put([row])
    })
  } catch (error) {
    console.debug('[App] Failed to mark offline message failed:', error)
  }
}
