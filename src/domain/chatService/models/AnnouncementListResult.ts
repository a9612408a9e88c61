import { Fields, readEach } from '@/core/utils/json'
import { AnnouncementItem } from './AnnouncementItem'

/** One page of a conversation's announcements, newest first. */
export class AnnouncementListResult {
  readonly list: readonly AnnouncementItem[]
  /** On all pages together. */
  readonly total: number

  constructor(json: Fields) {
    this.list = readEach(json.list('list') ?? [], (item) => new AnnouncementItem(item))
    this.total = json.integer('total', 0)
  }

  static fromJson(value: unknown): AnnouncementListResult {
    return new AnnouncementListResult(Fields.of(value))
  }
}
