import type { Fields } from '@/core/utils/json'
import { publicCloudId, publicIdentityValue } from '@/core/utils/publicIdentity'
import { mediaAddress } from '@/domain/chatService/models/mediaAddress'

/** What the server tells everybody about a person. */
export interface UserProfile {
  /** The uuid. */
  readonly id: string
  /** The server's number; moments know their authors by it. */
  readonly userId?: string
  /** Six digits by which people find one another. */
  readonly cloudId?: string
  readonly username?: string
  readonly nickname?: string
  readonly bio?: string
  /** A full address. */
  readonly avatar?: string
  readonly nicknameColor?: string
  readonly premiumType?: string
  readonly emojiAvatar?: string
  readonly isOnline: boolean
  readonly lastSeen?: Date
}

export const UserProfile = {
  fromJson: (json: Fields): UserProfile => ({
    id: json.anyText('id', '').trim(),
    userId: json.anyText('user_id'),
    cloudId: publicCloudId(json.anyText('short_id')),
    username: publicIdentityValue(json.text('username')),
    nickname: publicIdentityValue(json.text('nickname')),
    bio: json.text('bio')?.trim() || undefined,
    avatar: mediaAddress(json, 'avatar'),
    nicknameColor: json.text('nickname_color'),
    premiumType: json.text('premium_type'),
    emojiAvatar: json.text('emoji_avatar'),
    isOnline: json.isTrue('is_online') || json.source.status === 1,
    lastSeen: json.looseDate('last_seen'),
  }),

  /** The profile after an event that tells only what is new; an empty text takes something away. */
  withNews: (profile: UserProfile, event: Fields): UserProfile => {
    const news = (key: string, old: string | undefined) =>
      event.has(key) ? event.anyText(key)?.trim() || undefined : old
    const nickname = event.anyText('nickname') ?? event.anyText('name')
    return {
      ...profile,
      nickname: publicIdentityValue(nickname) ?? profile.nickname,
      username: publicIdentityValue(news('username', profile.username)),
      bio: news('bio', profile.bio),
      avatar: event.has('avatar') ? mediaAddress(event, 'avatar') : profile.avatar,
      nicknameColor: news('nickname_color', profile.nicknameColor),
      premiumType: news('premium_type', profile.premiumType),
      emojiAvatar: news('emoji_avatar', profile.emojiAvatar),
      cloudId: publicCloudId(news('short_id', profile.cloudId)),
    }
  },
}
