import { Collection } from './Collection'
import type { MessageModel } from './models/MessageModel'

const SEARCH_BATCH = 500
const DELETION_BATCH = 1_000

export class MessageCollection extends Collection<MessageModel> {
  /** Newest first. */
  newestOfChat(chatId: string, limit: number): Promise<MessageModel[]> {
    return this.find(() => this.ofChat(chatId, 'createdAt').limit(limit).toArray())
  }

  /** What was never confirmed by the server, whatever its age. */
  unconfirmedOfChat(chatId: string): Promise<MessageModel[]> {
    return this.find(() => this.table.where('[chatId+seq]').equals([chatId, 0]).toArray())
  }

  /** The highest `seq` among the stored rows of a conversation; 0 without any. */
  async highestSeq(chatId: string): Promise<number> {
    const stored = await this.run('r', () => this.ofChat(chatId, 'seq').last())
    return stored ? this.read(stored).seq : 0
  }

  /** In steps, so that a long conversation does not hold up everybody else. */
  async deleteChat(chatId: string): Promise<void> {
    const keys = await this.run('r', () => this.ofChat(chatId, 'createdAt').primaryKeys())
    for (let start = 0; start < keys.length; start += DELETION_BATCH) {
      const batch = keys.slice(start, start + DELETION_BATCH)
      await this.run('rw', () => this.table.bulkDelete(batch))
    }
  }

  /**
   * Looks for a text in what was written, in file names and in contact cards, in any letter case.
   * Gives the newest first and reads on only as far as somebody asks. System and call rows are always
   * among them: what they say depends on the language, so the caller looks through these.
   */
  async *search(chatIds: readonly string[], text: string): AsyncGenerator<MessageModel> {
    const chats = new Set(chatIds)
    const wanted = text.toLowerCase()
    const contains = (value = '') => value.toLowerCase().includes(wanted)
    const matches = (row: MessageModel) =>
      chats.has(row.chatId) &&
      !row.isDeleted &&
      !row.burnAfterRead &&
      (row.type === 'system' ||
        row.type === 'call' ||
        contains(row.content) ||
        contains(row.fileName) ||
        contains(row.contactName))

    // Known beforehand, since a row that arrives meanwhile would shift the batches.
    const keys = await this.run('r', () => this.table.orderBy('createdAt').primaryKeys())
    for (let start = 0; start < keys.length; start += SEARCH_BATCH) {
      const batch = keys.slice(start, start + SEARCH_BATCH)
      const rows = await this.find(() => this.table.bulkGet(batch))
      yield* rows.filter(matches)
    }
  }

  private ofChat(chatId: string, order: 'createdAt' | 'seq') {
    return this.table
      .where(`[chatId+${order}]`)
      .between([chatId, -Infinity], [chatId, Infinity], true, true)
  }
}
