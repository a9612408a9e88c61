import type { Fields } from '@/core/utils/json'

export interface ReactionInfo {
  readonly emoji: string
  readonly userId: string
  readonly userName: string
  readonly createdAt: Date
}

export const ReactionInfo = {
  fromJson: (json: Fields): ReactionInfo => ({
    emoji: json.text('emoji', ''),
    userId: json.text('user_id', ''),
    userName: json.text('user_name', ''),
    createdAt: json.date('created_at') ?? new Date(),
  }),
}
