import { isBlockedExecutableDownload } from '@/core/utils/isBlockedExecutableDownload'
import type { MediaSession } from '@/domain/api/MediaSession'
import { type Download, downloadFile } from '@/domain/media/downloadFile'

/** An Android package: none is sent, fetched or opened here. */
export class BlockedAttachment extends Error {}

/** The whole file, however large. */
export async function downloadAttachment(
  session: MediaSession,
  url: string,
  options: Pick<Download, 'name' | 'onProgress'>,
): Promise<Blob> {
  const { blob, headers } = await downloadFile(url, { ...options, session })
  const contentType = headers.get('content-type') ?? ''
  if (isBlockedExecutableDownload({ contentType })) throw new BlockedAttachment()
  return blob
}
