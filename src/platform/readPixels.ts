/** The picture scaled to this size, as bytes of red, green, blue and opacity. */
export async function readPixels(
  picture: Blob,
  width: number,
  height: number,
): Promise<Uint8ClampedArray> {
  const bitmap = await createImageBitmap(picture, { resizeWidth: width, resizeHeight: height })
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const context = canvas.getContext('2d')!
  context.drawImage(bitmap, 0, 0)
  bitmap.close()
  return context.getImageData(0, 0, width, height).data
}
