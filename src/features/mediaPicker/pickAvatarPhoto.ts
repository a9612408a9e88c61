import { ImageCompressUtil } from '@/core/utils/ImageCompressUtil'
import type { LocalFile } from '@/platform/localFiles'
import { pickPicture } from './pickMedia'

const QUALITY = 0.85

/** Lets the user choose one photo; neither side of it is longer than `maxDimension` pixels. */
export async function pickAvatarPhoto(maxDimension = 1200): Promise<LocalFile | undefined> {
  const photo = await pickPicture()
  return photo && ImageCompressUtil.limitSides(photo, maxDimension, QUALITY)
}
