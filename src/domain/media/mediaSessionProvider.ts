import { notifierProvider, ValueNotifier } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { MediaSession } from '@/domain/api/MediaSession'

/** The session under which private media are fetched now; what shows them is made anew with it. */
export const mediaSessionProvider = notifierProvider((ref) => {
  ref.watch(apiClientProvider)
  const session = new ValueNotifier(MediaSession.current)
  ref.onDispose(MediaSession.listen(() => session.set(MediaSession.current)))
  return session
})
