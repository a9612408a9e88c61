import { useNotifier } from '@/core/container/react'
import { userProfileProvider } from '@/domain/people/userProfileProvider'
import { editProfile } from '@/features/ownProfile/editProfile'
import type { OpenedProfile } from './personProvider'

/** Opens the editor of the user's own profile, and shows afterwards what has changed. */
export function useEditOwnProfile({ userId }: OpenedProfile): () => void {
  const profile = useNotifier(userProfileProvider(userId))
  return async () => {
    await editProfile()
    await profile.refresh()
  }
}
