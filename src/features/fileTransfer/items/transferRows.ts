import { isSameDay } from '@/core/utils/days'
import type { AssistantItem, ItemPage } from '@/domain/fileTransfer/AssistantItem'

export interface TransferRow {
  readonly id: string
  /** Missing in the first row when there are older items: it asks for them. */
  readonly item?: AssistantItem
  /** Stands above the item; only when some time has passed since the one before. */
  readonly time?: Date
}

const PAUSE_MS = 5 * 60_000

/** The oldest first. */
export function transferRows({ items, hasMore }: ItemPage): readonly TransferRow[] {
  const rows = items.map((item, index) => {
    const { id, createdAt } = item
    const isTimed = createdAt && startsAnew(createdAt, items[index + 1]?.createdAt)
    return { id: String(id), item, time: isTimed ? createdAt : undefined }
  })
  return [...(hasMore ? [{ id: 'older' }] : []), ...rows.reverse()]
}

const startsAnew = (time: Date, before: Date | undefined): boolean =>
  !before || !isSameDay(time, before) || time.getTime() - before.getTime() >= PAUSE_MS
