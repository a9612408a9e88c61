import { LocalStoreService } from '@/domain/storage/LocalStoreService'
import type { MessageItem } from '../MessageItem'
import { toMessageModel } from '../toMessageModel'

/** Lets the device remember rows for this account. It never fails: the server has them too. */
export async function persistMessageItemsToLocalStore(
  account: string,
  rows: readonly MessageItem[],
): Promise<void> {
  if (rows.length === 0) return
  const failure = '[Message] persistMessageItemsToLocalStore failed'
  await LocalStoreService.instance.use(account, failure, ({ messageModels }) =>
    messageModels.put(rows.map(toMessageModel)),
  )
}
