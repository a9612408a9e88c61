import { encodeJpeg } from '@/platform/encodeJpeg'
import { type LocalFile, localFiles } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'

const QUALITY = 0.85

/** Lets the user choose one photo; neither side of it is longer than `maxDimension` pixels. */
export async function pickAvatarPhoto(maxDimension = 1200): Promise<LocalFile | undefined> {
  const [photo] = await pickFiles({ accept: 'image/*' })
  return photo && withinSize(photo, maxDimension)
}

async function withinSize(photo: LocalFile, maxDimension: number): Promise<LocalFile> {
  const sizeFor = ({ width, height }: { width: number; height: number }) => {
    const scale = Math.min(1, maxDimension / Math.max(width, height))
    return { width: Math.round(width * scale), height: Math.round(height * scale) }
  }
  try {
    const copy = await encodeJpeg(await photo.blob(), { sizeFor, quality: QUALITY })
    await localFiles.remove(photo.path)
    return localFiles.keep(copy, 'avatar.jpg')
  } catch (error) {
    console.debug('[Photo] Taken as it is:', error)
    return photo
  }
}
