import { Fields, type JsonObject } from '@/core/utils/json'

export interface MessageReaction {
  readonly emoji: string
  readonly userId: string
  readonly userName: string
  readonly createdAt: Date
}

export const reactionFromJson = (json: unknown): MessageReaction => {
  const fields = Fields.of(json)
  return {
    emoji: fields.text('emoji', ''),
    userId: fields.text('user_id', ''),
    userName: fields.text('user_name', ''),
    createdAt: fields.looseDate('created_at') ?? new Date(),
  }
}

export const reactionToJson = (reaction: MessageReaction): JsonObject => ({
  emoji: reaction.emoji,
  user_id: reaction.userId,
  user_name: reaction.userName,
  created_at: reaction.createdAt.toISOString(),
})
