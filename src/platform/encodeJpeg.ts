import type { JpegWanted } from './jpeg.worker'
import jpegWorker from './jpeg.worker?worker&url'
import type { PictureSize } from './openPicture'
import { readPictureSize } from './readPictureSize'
import { startWorker } from './startWorker'

interface JpegOptions {
  /** The size to draw for the size that the picture has. */
  sizeFor: (size: PictureSize) => PictureSize
  /** 0 to 1. */
  quality: number
}

/** The largest photos take a slow phone a few seconds. Some engines never answer for a damaged one. */
const PATIENCE_MS = 30_000

/** Draws a picture anew as a JPEG: upright, and without what the camera noted. Fails when it is none. */
export async function encodeJpeg(bytes: Blob, { sizeFor, quality }: JpegOptions): Promise<Blob> {
  const size = await readPictureSize(bytes)
  if (!size) throw new Error('No picture')
  const worker = startWorker(jpegWorker)
  let timer: ReturnType<typeof setTimeout> | undefined
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data)
      timer = setTimeout(() => reject(new Error('The picture takes too long')), PATIENCE_MS)
      worker.onerror = ({ message }) => reject(new Error(message || 'No worker'))
      worker.postMessage({ bytes, size: sizeFor(size), quality } satisfies JpegWanted)
    })
  } finally {
    clearTimeout(timer)
    worker.terminate()
  }
}
