import type { PictureSize } from './openPicture'

/** The size of a picture as it is shown, upright. Undefined when the bytes are no picture. */
export async function readPictureSize(bytes: Blob): Promise<PictureSize | undefined> {
  const image = new Image()
  const loaded = new Promise<boolean>((resolve) => {
    image.onload = () => resolve(true)
    image.onerror = () => resolve(false)
  })
  image.src = URL.createObjectURL(bytes)
  try {
    // Only the header has been read by then.
    return (await loaded) ? { width: image.naturalWidth, height: image.naturalHeight } : undefined
  } finally {
    URL.revokeObjectURL(image.src)
  }
}
