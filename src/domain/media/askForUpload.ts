import type { MediaSession } from '@/domain/api/MediaSession'
import type { HttpReply } from '@/platform/http'
import { openMedia } from './mediaTransport'

/** Fails when this person may not have the upload any more. Nothing of it is received. */
export function askForUpload(url: string, session: MediaSession): Promise<HttpReply> {
  return session.request(({ headers, signal }) => {
    const asked = { ...headers, Range: 'bytes=0-0', 'Cache-Control': 'no-cache' }
    return openMedia(session.http, url, { headers: asked, signal })
  })
}
