import { publicIdentityValue } from '@/core/utils/publicIdentity'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import type { ChatType } from '@/domain/kinds/ChatType'

/** What the user's contacts are called and how they look in a conversation, by both of their ids. */
export interface People {
  readonly names: ReadonlyMap<string, string>
  /** Empty for a contact without a picture. */
  readonly avatars: ReadonlyMap<string, string>
}

/** Groups show what the members call themselves, unless the user has given them a name. */
export function peopleOf(contacts: readonly ContactItem[], chatType: ChatType): People {
  const names = new Map<string, string>()
  const avatars = new Map<string, string>()
  for (const contact of contacts) {
    const name = publicIdentityValue(chatType === 'group' ? contact.remark : contact.name)
    for (const id of [contact.id, contact.uuid]) {
      if (!id) continue
      if (name) names.set(id, name)
      avatars.set(id, contact.avatar ?? '')
    }
  }
  return { names, avatars }
}
