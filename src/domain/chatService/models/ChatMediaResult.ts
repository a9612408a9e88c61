import { Fields, readEach } from '@/core/utils/json'
import { ChatMediaItem } from './ChatMediaItem'

/** One page of what was shared in a conversation, newest first. */
export class ChatMediaResult {
  readonly list: readonly ChatMediaItem[]
  /** On all pages together. */
  readonly total: number

  constructor(json: Fields) {
    this.list = readEach(json.list('list') ?? [], (item) => new ChatMediaItem(item))
    this.total = json.integer('total', 0)
  }

  static fromJson(value: unknown): ChatMediaResult {
    return new ChatMediaResult(Fields.of(value))
  }
}
