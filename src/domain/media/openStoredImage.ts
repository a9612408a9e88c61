import { localFiles } from '@/platform/localFiles'
import { type OpenPicture, openPicture } from '@/platform/openPicture'
import { fullMediaDecodeSize } from './fullMediaDecodeSize'
import { imageBytes } from './imageBytes'
import { MediaDiskCache } from './MediaDiskCache'
import type { MediaSession } from './MediaSession'

const open = (bytes: Blob) => openPicture(bytes, fullMediaDecodeSize)

export async function loadLocalPicture(path: string): Promise<OpenPicture> {
  const file = await localFiles.open(path)
  if (!file) throw new Error('The file is gone')
  return open(await file.blob())
}

/** @param cache false for what must leave nothing on the disk */
export async function loadPrivatePicture(
  source: string,
  cache: boolean,
  session: MediaSession | undefined,
): Promise<OpenPicture> {
  if (!session) throw new Error('No media session')
  session.check()
  const kept = cache ? await keptPicture(source) : undefined
  if (kept) return kept
  const bytes = await imageBytes(source, session)
  const picture = await open(bytes)
  if (cache && session.valid) void MediaDiskCache.instance.putBytes(source, bytes)
  return picture
}

async function keptPicture(source: string): Promise<OpenPicture | undefined> {
  const bytes = await MediaDiskCache.instance.getFile(source)
  try {
    return bytes && (await open(bytes))
  } catch {
    void MediaDiskCache.instance.remove(source)
    return undefined
  }
}
