import { haveSameValues } from '@/core/utils/haveSameValues'
import type { Collection } from './Collection'

/** A row of a list that the server gives as a whole, and when the device wrote it. */
interface ListRow {
  readonly id: string
  readonly storeId: string
  readonly createdAt: Date
  readonly updatedAt: Date
}

/** Puts the new rows in the place of the old ones. What is stored already is not written again. */
export async function exchangeRows<Row extends ListRow>(
  collection: Collection<Row>,
  old: readonly Row[],
  rows: readonly Row[],
): Promise<void> {
  const gone = new Map(old.map((row) => [row.id, row]))
  const changed = rows.filter((row) => {
    const stored = gone.get(row.id)
    gone.delete(row.id)
    return !stored || !haveSameValues(row, stored, ['createdAt', 'updatedAt'])
  })
  await collection.delete([...gone.keys()])
  await collection.put(changed)
}
