import { Collection } from './Collection'
import type { MessageModel } from './models/MessageModel'

export interface MessageSearch {
  readonly chatIds: readonly string[]
  /** Looked for in the text, the file name and the contact's name, in any letter case. */
  readonly text: string
  readonly offset: number
  readonly limit: number
}

export class MessageCollection extends Collection<MessageModel> {
  /** Newest first. */
  newestOfChat(chatId: string, limit: number): Promise<MessageModel[]> {
    return this.find(() => this.ofChat(chatId).limit(limit).toArray())
  }

  /** The highest `seq` among the stored rows of a conversation; 0 without any. */
  async highestSeq(chatId: string): Promise<number> {
    const rows = await this.find(() => this.ofChat(chatId).toArray())
    return rows.reduce((highest, { seq }) => Math.max(highest, seq), 0)
  }

  async deleteChat(chatId: string): Promise<void> {
    await this.run('rw', () => this.ofChat(chatId).delete())
  }

  /**
   * Newest first, without deleted and burning messages. System and call rows are always among them:
   * what they say depends on the language, so the caller looks through these.
   */
  async search({ chatIds, text, offset, limit }: MessageSearch): Promise<MessageModel[]> {
    const chats = new Set(chatIds)
    const wanted = text.toLowerCase()
    const contains = (value = '') => value.toLowerCase().includes(wanted)
    const rows = await this.find(() => this.table.orderBy('createdAt').toArray())
    return rows
      .filter((row) => chats.has(row.chatId) && !row.isDeleted && !row.burnAfterRead)
      .filter(
        ({ type, content, fileName, contactName }) =>
          type === 'system' ||
          type === 'call' ||
          contains(content) ||
          contains(fileName) ||
          contains(contactName),
      )
      .slice(offset, offset + limit)
  }

  private ofChat(chatId: string) {
    return this.table
      .where('[chatId+createdAt]')
      .between([chatId, -Infinity], [chatId, Infinity], true, true)
  }
}
