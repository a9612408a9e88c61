import { haveSameValues } from '@/core/utils/haveSameValues'
import type { ContactItem } from './ContactItem'

/**
 * Puts the old object in the place of each contact who looks as before, so that nobody draws them
 * again. The very same list comes back when nothing has changed.
 */
export function keepSameContacts(
  contacts: readonly ContactItem[],
  shown: readonly ContactItem[],
): readonly ContactItem[] {
  const old = new Map(shown.map((contact) => [contact.stableKey, contact]))
  const kept = contacts.map((contact) => {
    const known = old.get(contact.stableKey)
    return known && haveSameValues(contact, known) ? known : contact
  })
  const isSame =
    kept.length === shown.length && kept.every((contact, index) => contact === shown[index])
  return isSame ? shown : kept
}
