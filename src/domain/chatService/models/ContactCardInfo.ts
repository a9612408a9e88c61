import type { Fields, JsonObject } from '@/core/utils/json'
import { mediaAddress } from './mediaAddress'

/** A person whom somebody recommends in a message. */
export interface ContactCardInfo {
  readonly userId: string
  readonly nickname: string
  readonly username?: string
  /** A full address. */
  readonly avatar?: string
  readonly bio?: string
  readonly nicknameColor?: string
  readonly emojiAvatar?: string
  readonly premiumType?: string
}

export const ContactCardInfo = {
  fromJson: (json: Fields): ContactCardInfo => ({
    userId: json.text('user_id', ''),
    nickname: json.text('nickname', ''),
    username: json.text('username'),
    avatar: mediaAddress(json, 'avatar'),
    bio: json.text('bio'),
    nicknameColor: json.text('nickname_color'),
    emojiAvatar: json.text('emoji_avatar'),
    premiumType: json.text('premium_type'),
  }),

  toJson: (card: ContactCardInfo): JsonObject => ({
    user_id: card.userId,
    nickname: card.nickname,
    username: card.username,
    avatar: card.avatar,
    bio: card.bio,
    nickname_color: card.nicknameColor,
    emoji_avatar: card.emojiAvatar,
    premium_type: card.premiumType,
  }),
}
