import { drawJpeg } from './drawJpeg'
import type { PictureSize } from './openPicture'

export interface JpegWanted {
  readonly bytes: Blob
  readonly size: PictureSize
  readonly quality: number
}

// Draws one picture. Apart from the page, which would stand still meanwhile.
self.onmessage = async ({ data: { bytes, size, quality } }: MessageEvent<JpegWanted>) => {
  try {
    postMessage(await drawJpeg(await createImageBitmap(bytes), size, quality))
  } catch (error) {
    // The page hears of it as an error of this worker.
    reportError(error)
  }
}
