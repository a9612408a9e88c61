import { ApiConfig } from '@/domain/api/ApiConfig'
import { type MediaAccess, MediaSession } from '@/domain/api/MediaSession'
import { MAX_DOWNLOAD_BYTES, openMedia, type Received, wholeBody } from './mediaTransport'
import { PrivateMedia } from './PrivateMedia'

export interface Download extends Received {
  /** In whose name it is asked for. */
  readonly session?: MediaSession
  /** Fails above this many bytes. */
  readonly limit?: number
  /** Asks for the whole video as a range, which is how the server hands out videos. */
  readonly video?: boolean
  /** No upload, but still one of the user's own files: the session's token goes along. */
  readonly isOwn?: boolean
  readonly headers?: Readonly<Record<string, string>>
  readonly signal?: AbortSignal
}

/**
 * The one way in which whole files come from the server: complete or not at all, and in pieces that the engine
 * can move to the disk.
 */
export async function downloadFile(
  source: string,
  options: Download = {},
): Promise<{ blob: Blob; headers: Headers }> {
  const { session = MediaSession.current, limit = MAX_DOWNLOAD_BYTES, signal, ...rest } = options
  if (!session) throw new Error('Sign in to view media')
  const url = ApiConfig.getMediaUrl(source)
  const { video, isOwn = PrivateMedia.protected(url), ...received } = rest
  const asked = { ...(video && { Range: 'bytes=0-' }), ...options.headers }
  const receive = async (access: MediaAccess) => {
    const headers = { ...access.headers, ...asked }
    const reply = await openMedia(session.http, url, { ...access, headers })
    return { blob: await wholeBody(reply, limit, received), headers: reply.headers }
  }
  if (isOwn) return session.request(receive, signal)
  return session.requestOpen((wanted) => receive({ headers: {}, signal: wanted }), signal)
}
