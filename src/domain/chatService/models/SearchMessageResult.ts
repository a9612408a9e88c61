import { Fields, readEach } from '@/core/utils/json'
import { SearchMessageItem } from './SearchMessageItem'

/** What a search inside one conversation found. */
export class SearchMessageResult {
  readonly list: readonly SearchMessageItem[]

  constructor(json: Fields) {
    this.list = readEach(json.list('list') ?? [], (item) => new SearchMessageItem(item))
  }

  static fromJson(value: unknown): SearchMessageResult {
    return new SearchMessageResult(Fields.of(value))
  }
}
