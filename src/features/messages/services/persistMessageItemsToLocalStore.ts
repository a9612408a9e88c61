import { LocalStoreService } from '../../../core/services/storage/LocalStoreService'
import type { MessageItem } from '../models/MessageItem'
import { toMessageModel } from '../models/toMessageModel'

/** Lets the device remember rows for this account. It never fails: the server has them too. */
export async function persistMessageItemsToLocalStore(
  account: string,
  rows: readonly MessageItem[],
): Promise<void> {
  const database = LocalStoreService.instance.databaseOf(account)
  if (!database || rows.length === 0) return
  try {
    await database.messageModels.put(rows.map(toMessageModel))
  } catch (error) {
    console.debug('[Message] persistMessageItemsToLocalStore failed:', error)
  }
}
