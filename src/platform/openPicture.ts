export interface PictureSize {
  readonly width: number
  readonly height: number
}

/** A picture that can be drawn at once, in any number of places, until it is closed. */
export interface OpenPicture extends PictureSize {
  readonly url: string
  close(): void
}

/** Fails when the bytes are no picture. A picture above the limit is made smaller first. */
export async function openPicture(
  bytes: Blob,
  limit: (size: PictureSize) => PictureSize,
): Promise<OpenPicture> {
  const { image, picture } = await load(bytes)
  const wanted = limit(picture)
  if (wanted.width < picture.width || wanted.height < picture.height) {
    picture.close()
    return openPicture(await shrink(bytes, wanted), limit)
  }
  // Whoever draws it now draws it without an empty frame before.
  await image.decode().catch(() => {})
  return picture
}

async function load(bytes: Blob): Promise<{ image: HTMLImageElement; picture: OpenPicture }> {
  const image = new Image()
  const url = URL.createObjectURL(bytes)
  const loaded = new Promise((resolve, reject) => {
    image.onload = resolve
    image.onerror = () => reject(new Error('No picture'))
  })
  image.src = url
  try {
    await loaded
  } catch (error) {
    URL.revokeObjectURL(url)
    throw error
  }
  const { naturalWidth: width, naturalHeight: height } = image
  // The engine keeps the decoded picture at hand as long as this image lives.
  const close = () => URL.revokeObjectURL(image.src)
  return { image, picture: { url, width, height, close } }
}

async function shrink(bytes: Blob, { width, height }: PictureSize): Promise<Blob> {
  const options = { resizeWidth: width, resizeHeight: height, resizeQuality: 'high' } as const
  const bitmap = await createImageBitmap(bytes, options)
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  canvas.getContext('bitmaprenderer')?.transferFromImageBitmap(bitmap)
  const type = bytes.type === 'image/png' ? 'image/png' : 'image/jpeg'
  return new Promise((resolve, reject) => {
    const done = (blob: Blob | null) => (blob ? resolve(blob) : reject(new Error('Too large')))
    canvas.toBlob(done, type, 0.92)
  })
}
