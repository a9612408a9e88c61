import { imageBytes } from './imageBytes'
import { MediaSession } from './MediaSession'
import { MAX_IMAGE_BYTES, openMedia, wholeBody } from './mediaTransport'
import { PrivateMedia } from './PrivateMedia'

/** The file of a picture that others have sent, as they sent it. */
export async function pictureBytes(source: string): Promise<Blob> {
  const session = MediaSession.current
  if (!session) throw new Error('No media session')
  if (PrivateMedia.protected(source)) return imageBytes(source, session)
  const signal = AbortSignal.timeout(60_000)
  return wholeBody(await openMedia(session.http, source, { signal }), MAX_IMAGE_BYTES)
}
