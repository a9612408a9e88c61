import type { MessageItem } from '../MessageItem'

export type RowChange = (row: MessageItem) => MessageItem

/**
 * What events have changed while a request was on its way: its answer may be older than they are,
 * and would bring back a recalled message or undo an edit.
 */
export class RecentChanges {
  private readonly notes = new Set<RowChange[]>()

  add(change: RowChange): void {
    for (const changes of this.notes) changes.push(change)
  }

  /** The work gets a function that brings a row of its answer up to date. */
  async during<T>(work: (upToDate: RowChange) => Promise<T>): Promise<T> {
    const changes: RowChange[] = []
    this.notes.add(changes)
    try {
      return await work((row) => changes.reduce((current, change) => change(current), row))
    } finally {
      this.notes.delete(changes)
    }
  }
}
