import { useWatch } from '@/core/container/react'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { canOpenFriendMoments } from '@/domain/moments/canOpenFriendMoments'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { FriendMomentsRow } from '@/features/moments/FriendMomentsRow'

/** What a friend has posted, where the server offers moments and the friend has not blocked the user. */
export function MomentsOfContact({ contact, name }: { contact: ContactItem; name: string }) {
  const isOffered = useWatch(systemSettingsProvider, ({ value }) => value?.showMomentProfile)
  const isWelcome = useWatch(canOpenFriendMoments(contact.stableKey)).value
  return isOffered && isWelcome ? <FriendMomentsRow userId={contact.id} name={name} /> : null
}
