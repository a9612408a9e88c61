import { useMemo } from 'react'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { ChatItem } from '@/domain/chats/ChatItem'
import { officialSupportProvider } from '@/domain/chats/officialSupportProvider'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { ChatListItem } from '../row/ChatListItem'
import { useInboxActions } from './useInboxActions'

/** Stands for the conversation with the official support until there is one. */
export function OfficialSupportRow() {
  const support = useWatch(officialSupportProvider)
  return support && !support.chat ? <Row contact={support.contact} /> : null
}

function Row({ contact }: { contact: ContactItem }) {
  const language = useLanguage()
  const { openContact } = useInboxActions()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the text is in the user's language
  const chat = useMemo(
    () =>
      new ChatItem({
        id: 'official-support',
        type: 'private',
        name: contact.name,
        avatar: contact.avatar,
        lastMessage: localized({ zhCN: '官方客服', zhTW: '官方客服', en: 'Official support' }),
        peerUuid: contact.uuid,
        createdAt: new Date(0),
      }),
    [contact, language],
  )
  return (
    <ChatListItem
      chat={chat}
      isOfficial
      hasPendingRequest={false}
      onTap={() => void openContact(contact)}
    />
  )
}
