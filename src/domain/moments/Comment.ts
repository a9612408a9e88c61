import type { Fields } from '@/core/utils/json'
import { authorFromJson } from './Moment'

/** What somebody has said to a moment. */
export interface Comment {
  readonly id: string
  readonly userId: string
  readonly userName: string
  readonly userAvatar?: string | undefined
  readonly content: string
  readonly createdAt: Date
}

export function commentFromJson(json: Fields): Comment {
  return {
    id: json.anyText('id', ''),
    ...authorFromJson(json),
    content: json.text('content', ''),
    createdAt: json.date('created_at') ?? new Date(),
  }
}
