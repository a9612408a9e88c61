import type { MediaSession } from '@/domain/api/MediaSession'
import { VideoController } from '@/platform/VideoController'

const FRESH_FOR_MS = 120_000

/** Plays from a signed address, which the server honours for a while only. */
export class SignedVideo extends VideoController {
  private readonly signedAt = performance.now()

  /** @param upload what it shows, when it may be played again */
  constructor(
    readonly session: MediaSession,
    url: string,
    readonly upload?: string,
  ) {
    super(url, 'network')
    endWithSession(this, session)
  }

  get playable(): boolean {
    const isFresh = performance.now() - this.signedAt < FRESH_FOR_MS
    return isFresh && !this.disposed && this.state.error === undefined
  }
}

/** No private video outlives the session in which it was opened. */
export function endWithSession<Video extends VideoController>(
  video: Video,
  session: MediaSession,
): Video {
  try {
    session.onEnd(video, () => video.dispose())
  } catch (error) {
    video.dispose()
    throw error
  }
  video.onDispose(() => session.forget(video))
  return video
}
