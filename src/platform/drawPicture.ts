import type { PictureSize } from './openPicture'

/** Draws a picture anew as a JPEG, in the page as in a worker. */
export function drawJpeg(
  source: ImageBitmap | HTMLVideoElement,
  { width, height }: PictureSize,
  quality: number,
): Promise<Blob> {
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext('2d')!
  context.imageSmoothingQuality = 'high'
  // JPEG knows no transparency; it would turn black.
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, width, height)
  context.drawImage(source, 0, 0, width, height)
  return canvas.convertToBlob({ type: 'image/jpeg', quality })
}
