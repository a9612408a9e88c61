import { localized } from '@/core/i18n/localized'
import { publicIdentityValue } from '@/core/utils/publicIdentity'
import type { Chat } from '@/domain/chatService/models/Chat'
import type { ChatItem } from '@/domain/chats/ChatItem'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import type { OpenConversation } from '../ConversationScope'

export interface Known {
  readonly page: OpenConversation
  readonly detail?: Chat
  readonly row?: ChatItem
  readonly contacts: readonly ContactItem[]
  /** More is on its way: better no name for a moment than one that changes. */
  readonly isLoading?: boolean
}

/** What the header shows, from whatever is known so far; the best source comes first. */
export function headerFacts({ page, detail, row, contacts, isLoading }: Known) {
  const contact =
    page.chatType === 'private' ? findPrivateContact(contacts, detail, row) : undefined
  const sources = [contact, detail, row]
  const first = <Key extends 'premiumType' | 'nicknameColor' | 'emojiAvatar' | 'avatar'>(
    key: Key,
  ) => sources.map((source) => source?.[key]).find((value) => value !== undefined)
  const names = [...sources.map((source) => source?.name), page.name]
  return {
    name: names.map(publicIdentityValue).find(Boolean) ?? (isLoading ? '' : unnamed()),
    isSelf: detail?.isSelf || row?.isSelf || false,
    premiumType: first('premiumType'),
    nicknameColor: first('nicknameColor'),
    emojiAvatar: first('emojiAvatar'),
    avatar: first('avatar') ?? page.avatar,
  }
}

const unnamed = () => localized({ zhCN: '聊天', zhTW: '聊天', en: 'Chat' })

function findPrivateContact(
  contacts: readonly ContactItem[],
  detail: Chat | undefined,
  row: ChatItem | undefined,
): ContactItem | undefined {
  const ids = new Set([detail?.targetUserId, row?.peerUuid, row?.peerUserId].filter(Boolean))
  return contacts.find(({ id, uuid }) => (uuid !== undefined && ids.has(uuid)) || ids.has(id))
}
