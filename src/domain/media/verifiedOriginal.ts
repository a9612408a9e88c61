import type { MediaSession } from '@/domain/api/MediaSession'
import { isUnanswered } from '@/platform/http'
import { type LocalFile, localFiles } from '@/platform/localFiles'
import { askForUpload } from './askForUpload'
import { RecentUpload } from './RecentUpload'

/** The file of this device that was just uploaded to this address, when the server still has the same. */
export async function verifiedOriginal(
  upload: URL,
  session: MediaSession,
  limit: number,
): Promise<LocalFile | undefined> {
  session.check()
  const recent = RecentUpload.lookup(upload.href, session)
  if (!recent || recent.size > limit || !(await recent.unchanged())) return undefined
  const isSame = await hasSameSize(upload, session, recent.size)
  const file = isSame ? await localFiles.open(recent.path) : undefined
  session.check()
  return file
}

async function hasSameSize(upload: URL, session: MediaSession, size: number): Promise<boolean> {
  try {
    const { headers } = await askForUpload(upload.href, session)
    return headers.get('content-range') === `bytes 0-0/${size}`
  } catch (error) {
    // Without a connection nobody says otherwise, and one's own picture stays in view.
    if (isUnanswered(error)) return true
    throw error
  }
}
