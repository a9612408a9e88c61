import { useNotifier } from '@/core/container/react'
import { userProfileProvider } from '@/domain/people/userProfileProvider'
import { LocationPage } from '@/shared/router/LocationPage'
import { useNavigator } from '@/shared/router/page'
import { locationFor, matchLocation } from '@/shared/router/routeTable'
import type { OpenedProfile } from './personProvider'

/** Opens the editor of the user's own profile, and shows afterwards what has changed. */
export function useEditOwnProfile({ userId }: OpenedProfile): () => void {
  const navigator = useNavigator()
  const profile = useNotifier(userProfileProvider(userId))
  return async () => {
    // Above this page: by its location alone it would open in its tab.
    await navigator.push(<LocationPage match={matchLocation(locationFor('profile'))} />)
    await profile.refresh()
  }
}
