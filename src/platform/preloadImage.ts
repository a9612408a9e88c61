/** Fetches a picture into the engine's cache, so that it is there when a view shows it. */
export async function preloadImage(address: string): Promise<void> {
  const image = new Image()
  image.src = address
  await image.decode()
}
