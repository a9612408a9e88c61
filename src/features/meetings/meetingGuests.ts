import type { Container } from '@/core/container/Container'
import { localized } from '@/core/i18n/localized'
import { publicDisplayName, publicIdentityValue } from '@/core/utils/publicIdentity'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { chatMembersProvider } from '@/domain/chats/chatMembersProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'

/** Everybody else in the group; undefined when its members could not be loaded. */
export async function findGuests(
  container: Container,
  chatId: string,
): Promise<readonly ChatMember[] | undefined> {
  const members = await container.notifier(chatMembersProvider(chatId)).future.catch(() => [])
  if (members.length === 0) {
    // The user is one of them: without anybody, the request has failed.
    container.invalidate(chatMembersProvider(chatId))
    return undefined
  }
  const me = container.read(accountProvider)
  return members.filter(({ userId }) => userId && userId !== me)
}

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
