/** Fetches a picture into the engine's cache, so that it is there when a view shows it. */
export function preloadImage(address: string): Promise<void> {
  const image = new Image()
  return new Promise((resolve, reject) => {
    // It is not unpacked yet: nobody knows how large it is.
    image.onload = () => resolve()
    image.onerror = () => reject(new Error('No picture'))
    image.src = address
  })
}
