import { Collection } from './Collection'
import { exchangeRows } from './exchangeRows'
import type { ChatModel } from './models/ChatModel'

export class ChatCollection extends Collection<ChatModel> {
  /** By the time of the last message, the latest first; conversations without one come last. */
  latest(limit: number): Promise<ChatModel[]> {
    return this.find(() => this.table.orderBy('lastMessageTime').limit(limit).toArray())
  }

  /** Puts these rows in the place of all others. */
  replaceAll(rows: readonly ChatModel[]): Promise<void> {
    return this.run('rw', async () => exchangeRows(this, await this.all(), rows))
  }
}
