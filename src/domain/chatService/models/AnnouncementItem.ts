import type { Fields } from '@/core/utils/json'
import { mediaAddress } from './mediaAddress'

export class AnnouncementItem {
  readonly id: number
  readonly content: string
  readonly authorName: string | undefined
  readonly authorAvatar: string | undefined
  readonly createdAt: Date

  constructor(json: Fields) {
    this.id = json.integer('id', 0)
    this.content = json.text('content', '')
    this.authorName = json.text('author_name')
    this.authorAvatar = mediaAddress(json, 'author_avatar')
    this.createdAt = json.date('created_at') ?? new Date()
  }
}
