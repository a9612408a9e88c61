import { provider } from '@/core/container/provider'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import {
  officialUsersProvider,
  systemSettingsProvider,
} from '@/domain/serverSettings/systemSettingsProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import type { ChatItem } from './ChatItem'
import { chatListProvider } from './chatListProvider'

export interface OfficialSupport {
  readonly contact: ContactItem
  /** Absent until somebody has written. */
  readonly chat?: ChatItem
}

/** The service's own contact, where the server gives every new user one. */
export const officialSupportProvider = provider((ref): OfficialSupport | undefined => {
  const isOffered = ref.watch(systemSettingsProvider, ({ value }) => value?.newUserFollowOfficial)
  if (!isOffered) return undefined
  const account = ref.watch(accountProvider)
  const officials = ref.watch(officialUsersProvider)
  const contact = ref.watch(contactListProvider, (contacts) =>
    contacts.find(({ uuid }) => uuid && uuid !== account && officials.has(uuid)),
  )
  if (!contact) return undefined
  const chat = ref.watch(
    chatListProvider,
    (list) => list.latestPrivateChat(contact.stableKey) ?? list.latestPrivateChat(contact.id),
  )
  return { contact, chat }
})
