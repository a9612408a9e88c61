import { drawPicture, type PictureFormat } from './drawPicture'
import type { PictureSize } from './openPicture'

export interface PictureWanted {
  readonly bytes: Blob
  readonly size: PictureSize
  readonly format: PictureFormat
}

// Draws one picture. Apart from the page, which would stand still meanwhile.
self.onmessage = async ({ data: { bytes, size, format } }: MessageEvent<PictureWanted>) => {
  try {
    postMessage(await drawPicture(await createImageBitmap(bytes), size, format))
  } catch (error) {
    // The page hears of it as an error of this worker.
    reportError(error)
  }
}
