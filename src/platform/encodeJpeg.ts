import type { PictureSize } from './openPicture'
import { readPictureSize } from './readPictureSize'
import { redrawPicture } from './redrawPicture'

interface JpegOptions {
  /** The size to draw for the size that the picture has. */
  sizeFor: (size: PictureSize) => PictureSize
  /** 0 to 1. */
  quality: number
}

/** Draws a picture anew as a JPEG: upright, and without what the camera noted. Fails when it is none. */
export async function encodeJpeg(bytes: Blob, { sizeFor, quality }: JpegOptions): Promise<Blob> {
  const size = await readPictureSize(bytes)
  if (!size) throw new Error('No picture')
  return redrawPicture({ bytes, size: sizeFor(size), format: { type: 'image/jpeg', quality } })
}
