import { encodeJpeg } from '@/platform/encodeJpeg'
import { type LocalFile, localFiles } from '@/platform/localFiles'

const SMALL_ENOUGH = 1024 * 1024
/** Pixels; neither side gets smaller. */
const SHORTER_SIDE = 1920
const QUALITY = 0.85

export const ImageCompressUtil = {
  /** A smaller copy of a large photo; the photo itself when there is none. */
  async compressImage(photo: LocalFile): Promise<LocalFile> {
    if (photo.size < SMALL_ENOUGH) return photo
    try {
      const copy = await encodeJpeg(await photo.blob(), { sizeFor: shrink, quality: QUALITY })
      const saving = Math.round((1 - copy.size / photo.size) * 100)
      console.debug(`[ImageCompress] Done: ${photo.size} -> ${copy.size} (-${saving}%)`)
      return copy.size < photo.size ? localFiles.keep(copy, `compressed_${Date.now()}.jpg`) : photo
    } catch (error) {
      console.debug('[ImageCompress] Failed, using original:', error)
      return photo
    }
  },
}

function shrink({ width, height }: { width: number; height: number }) {
  const scale = Math.min(1, SHORTER_SIDE / Math.min(width, height))
  return { width: Math.round(width * scale), height: Math.round(height * scale) }
}
