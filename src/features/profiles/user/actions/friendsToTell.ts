import { publicIdentityValue } from '@/core/utils/publicIdentity'
import type { ChatItem } from '@/domain/chats/ChatItem'
import type { ContactItem } from '@/domain/contacts/ContactItem'

/** Somebody to whom a card can be sent. */
export interface Friend {
  readonly id: string
  /** As people may see it. */
  readonly name?: string
  readonly username?: string
  readonly avatar?: string
}

/** All contacts, and whom else the user writes with; nobody twice. */
export function friendsToTell(
  contacts: readonly ContactItem[],
  chats: readonly ChatItem[],
): readonly Friend[] {
  const seen = new Set<string | undefined>()
  const friends: Friend[] = []
  for (const { stableKey: id, id: number, name, username, avatar } of contacts) {
    if (!id || seen.has(id)) continue
    seen.add(id).add(number)
    const publicUsername = publicIdentityValue(username)
    friends.push({ id, name: publicIdentityValue(name), username: publicUsername, avatar })
  }
  for (const { type, isSelf, peerUuid, peerUserId, name, avatar } of chats) {
    const id = peerUuid ?? peerUserId
    if (type !== 'private' || isSelf || !id || seen.has(id)) continue
    if (peerUserId && seen.has(peerUserId)) continue
    seen.add(id).add(peerUserId)
    friends.push({ id, name: publicIdentityValue(name), avatar })
  }
  return friends
}
