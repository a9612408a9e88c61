import { providerFamily } from '../../../core/container/provider'
import type { Chat } from '../../../core/services/chat/models/Chat'
import type { ContactItem } from '../../contacts/models/ContactItem'
import { contactListProvider } from '../../contacts/providers/contactListProvider'
import type { ChatItem } from '../../inbox/models/ChatItem'
import { chatDetailProvider } from '../../inbox/providers/chatDetailProvider'
import { chatListProvider } from '../../inbox/providers/chatListProvider'
import { privatePeerUuid } from '../../inbox/utils/privatePeerUuid'

interface KnownChat {
  /** Its row in the inbox. */
  readonly row?: ChatItem
  readonly detail?: Chat
  /** The user's conversation with themselves. */
  readonly isSelf: boolean
  /** The other person of a private conversation. */
  readonly peerUuid?: string
  readonly contact?: ContactItem
}

/** What inbox, server and contacts tell about a conversation so far. */
export const knownChatProvider = providerFamily(
  (ref, chatId: string): KnownChat => {
    const row = ref.watch(chatListProvider, (list) => list.allChats.find(({ id }) => id === chatId))
    const detail = ref.watch(chatDetailProvider(chatId), ({ value }) => value)
    const contacts = ref.watch(contactListProvider)
    const people = contacts.map(({ id, uuid = '' }) => ({ id, uuid }))
    const peerUuid = privatePeerUuid(chatId, { contacts: people, detail, row })
    return {
      row,
      detail,
      isSelf: detail?.isSelf || row?.isSelf || false,
      peerUuid,
      contact: contacts.find(({ stableKey }) => stableKey === peerUuid),
    }
  },
  { releaseAfter: 0 },
)
