/** A picture of this page's own, to be drawn on a canvas. */
export async function loadBitmap(address: string): Promise<ImageBitmap> {
  const image = new Image()
  image.src = address
  await image.decode()
  return createImageBitmap(image)
}
