import type { MessageItem } from '@/domain/messages/MessageItem'

/** Where the conversation ended when the user scrolled away from its end. */
export class HistoryAnchor {
  private readonly highestSeq: number
  private readonly newestTime: Date
  private readonly ids: ReadonlySet<string>

  /** @param messages newest first */
  constructor(messages: readonly MessageItem[]) {
    this.highestSeq = messages.reduce((highest, { seq }) => Math.max(highest, seq), 0)
    this.newestTime = messages[0]?.createdAt ?? new Date()
    this.ids = new Set(messages.map(({ id }) => id))
  }

  /** How many messages others have written since. */
  incoming(messages: readonly MessageItem[]): number {
    return messages.filter((message) => this.isNew(message)).length
  }

  private isNew({ id, isMe, isDeleted, seq, createdAt }: MessageItem): boolean {
    if (isMe || isDeleted || this.ids.has(id)) return false
    if (this.highestSeq > 0 && seq > 0) return seq > this.highestSeq
    return createdAt > this.newestTime
  }
}
