import { hapticTick } from '@/platform/haptics'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'

export interface Author {
  readonly userId: string
  readonly userName: string
  readonly userAvatar?: string | undefined
}

/** The way to the profile of whoever has posted or said something. */
export function useOpenAuthor({ userId, userName, userAvatar }: Author): () => void {
  const router = useRouter()
  return () => {
    if (!userId.trim()) return
    hapticTick('selection')
    const name = userName.trim() && userName
    void router.push(locationFor('userProfile', { userId }, { name, avatar: userAvatar }))
  }
}
