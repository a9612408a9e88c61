import { localized } from '@/core/i18n/localized'
import { publicDisplayName, publicIdentityValue } from '@/core/utils/publicIdentity'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'

type Names = Pick<ChatMember, 'nickname' | 'username'>

/** What a member is called among those who can be invited. */
export function guestName({ nickname, username }: Names): string {
  const user = localized({ zhCN: '用户', zhTW: '用戶', en: 'User' })
  return publicDisplayName(nickname || username, publicDisplayName(username, user))
}

/** Only what people can see of a member leads to it. */
export function matchesGuest({ nickname, username }: Names, query: string): boolean {
  const wanted = query.trim().toLowerCase()
  return [nickname || username, username].some((name) =>
    (publicIdentityValue(name) ?? '').toLowerCase().includes(wanted),
  )
}
