import { ImageCompressUtil } from '@/core/utils/ImageCompressUtil'
import type { LocalFile } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'
import { pickPicture } from './pickMedia'

/** Pixels. */
const MAX_DIMENSION = 1200
const QUALITY = 0.85

/** Lets the user choose one photo; neither side of it is longer than `maxDimension` pixels. */
export async function pickAvatarPhoto(
  maxDimension = MAX_DIMENSION,
): Promise<LocalFile | undefined> {
  const photo = await pickPicture()
  return photo && ImageCompressUtil.limitSides(photo, maxDimension, QUALITY)
}

/** The same with a photo that the user takes now. */
export async function photographAvatar(): Promise<LocalFile | undefined> {
  const [photo] = await pickFiles({ accept: 'image/*', camera: 'environment' })
  return photo && ImageCompressUtil.limitSides(photo, MAX_DIMENSION, QUALITY)
}
