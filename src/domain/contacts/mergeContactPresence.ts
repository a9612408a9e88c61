import type { UserPresence } from '@/domain/presence/UserPresence'
import { ContactItem } from './ContactItem'

/** Shows who is online now. The very same list comes back when nothing changes. */
export function mergeContactPresence(
  contacts: readonly ContactItem[],
  presences: ReadonlyMap<string, UserPresence>,
): readonly ContactItem[] {
  if (presences.size === 0) return contacts
  const merged = contacts.map((contact) => {
    const presence = presences.get(contact.uuid?.trim() ?? '') ?? presences.get(contact.id.trim())
    return presence ? withPresence(contact, presence) : contact
  })
  return merged.some((contact, index) => contact !== contacts[index]) ? merged : contacts
}

function withPresence(contact: ContactItem, { isOnline, lastSeen }: UserPresence): ContactItem {
  const since = isOnline ? undefined : (lastSeen ?? contact.lastSeen)
  const isSame = contact.isOnline === isOnline && contact.lastSeen?.getTime() === since?.getTime()
  return isSame ? contact : new ContactItem({ ...contact, isOnline, lastSeen: since })
}
