import { useCallback, useSyncExternalStore } from 'react'
import { ApiConfig } from '@/domain/api/ApiConfig'
import { AvatarCacheManager, type AvatarPicture } from '@/domain/avatar/AvatarCacheManager'

export interface AvatarPictureInUse {
  /** Absent when there is no picture to show at all. */
  readonly picture: AvatarPicture | undefined
  /** To be called when the engine could not draw the picture. */
  readonly reportBroken: () => void
}

/** The cached picture of a reference as the server gives it; fetched when it is missing. */
export function useAvatarPicture(reference: string | null | undefined): AvatarPictureInUse {
  const url = ApiConfig.getMediaUrl(reference)
  const subscribe = useCallback(
    (changed: () => void) => (url ? AvatarCacheManager.follow(url, changed) : () => {}),
    [url],
  )
  const picture = useSyncExternalStore(subscribe, () =>
    url ? AvatarCacheManager.picture(url) : undefined,
  )
  const reportBroken = () => {
    if (picture?.status === 'shown') void AvatarCacheManager.reportBroken(url, picture.src)
  }
  return { picture, reportBroken }
}
