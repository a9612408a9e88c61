import { isBlockedExecutableDownload } from '@/core/utils/isBlockedExecutableDownload'
import type { MediaSession } from '@/domain/api/MediaSession'
import { type DownloadOptions, downloadBody, downloadPublic } from '@/domain/media/mediaTransport'
import { PrivateMedia } from '@/domain/media/PrivateMedia'

/** An Android package: none is sent, fetched or opened here. */
export class BlockedAttachment extends Error {}

/** The whole file, however large. */
export async function downloadAttachment(
  session: MediaSession,
  url: string,
  options: Pick<DownloadOptions, 'name' | 'onProgress'>,
): Promise<Blob> {
  const fetch = PrivateMedia.protected(url) ? downloadBody : downloadPublic
  const { blob, headers } = await fetch(session, url, options)
  const contentType = headers.get('content-type') ?? ''
  if (isBlockedExecutableDownload({ contentType })) throw new BlockedAttachment()
  return blob
}
