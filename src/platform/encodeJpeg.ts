import type { PictureSize } from './openPicture'

interface JpegOptions {
  /** The size to draw for the size that the picture has. */
  sizeFor: (size: PictureSize) => PictureSize
  /** 0 to 1. */
  quality: number
}

/** Draws a picture anew as a JPEG: upright, and without what the camera noted. Fails when it is none. */
export async function encodeJpeg(bytes: Blob, { sizeFor, quality }: JpegOptions): Promise<Blob> {
  const bitmap = await createImageBitmap(bytes)
  try {
    return await drawJpeg(bitmap, sizeFor(bitmap), quality)
  } finally {
    bitmap.close()
  }
}

export function drawJpeg(
  source: ImageBitmap | HTMLVideoElement,
  { width, height }: PictureSize,
  quality: number,
): Promise<Blob> {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const context = canvas.getContext('2d')!
  context.imageSmoothingQuality = 'high'
  // JPEG knows no transparency; it would turn black.
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, width, height)
  context.drawImage(source, 0, 0, width, height)
  return new Promise((resolve, reject) => {
    const done = (blob: Blob | null) => (blob ? resolve(blob) : reject(new Error('Too large')))
    canvas.toBlob(done, 'image/jpeg', quality)
  })
}
