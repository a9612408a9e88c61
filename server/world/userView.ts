import type { User } from './Users'

/** A user as the account's own replies and profiles show it. */
export function userView(user: User, isOnline = true) {
  return {
    id: user.id,
    uuid: user.uuid,
    short_id: user.shortId,
    username: user.username,
    nickname: user.nickname,
    phone: user.phone ?? '',
    avatar: user.avatar ?? '',
    bio: user.bio ?? '',
    status: isOnline ? 1 : 0,
    last_seen: user.lastSeen.toISOString(),
    created_at: user.createdAt.toISOString(),
    ...userLook(user),
  }
}

/** How somebody's name and picture are dressed wherever they appear. */
export function userLook(user: User | undefined) {
  return {
    emoji_avatar: user?.emojiAvatar ?? null,
    nickname_color: user?.nicknameColor ?? null,
    premium_type: user?.premiumType ?? null,
  }
}
