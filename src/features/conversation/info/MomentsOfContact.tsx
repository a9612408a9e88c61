import { useWatch } from '../../../core/container/react'
import { systemSettingsProvider } from '../../../core/services/api/systemSettingsProvider'
import type { ContactItem } from '../../contacts/models/ContactItem'
import { canOpenFriendMoments } from '../../moments/providers/canOpenFriendMoments'
import { FriendMomentsRow } from '../../moments/widgets/FriendMomentsRow'

/** What a friend has posted, where the server offers moments and the friend has not blocked the user. */
export function MomentsOfContact({ contact, name }: { contact: ContactItem; name: string }) {
  const isOffered = useWatch(systemSettingsProvider, ({ value }) => value?.showMomentProfile)
  const isWelcome = useWatch(canOpenFriendMoments(contact.stableKey)).value
  return isOffered && isWelcome ? <FriendMomentsRow userId={contact.id} name={name} /> : null
}
