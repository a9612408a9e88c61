/** Opens a video without showing it. Fails when the engine cannot play it. */
export async function lookIntoVideo<T>(
  video: Blob,
  look: (player: HTMLVideoElement) => Promise<T> | T,
): Promise<T> {
  const player = document.createElement('video')
  player.muted = true
  player.preload = 'auto'
  player.playsInline = true
  player.src = URL.createObjectURL(video)
  try {
    // iPhones load no frame before they are asked for a place.
    await happens(player, 'loadedmetadata')
    return await look(player)
  } finally {
    URL.revokeObjectURL(player.src)
    player.removeAttribute('src')
    player.load()
  }
}

export function happens(player: HTMLVideoElement, event: string): Promise<void> {
  return new Promise((resolve, reject) => {
    player.addEventListener(event, () => resolve(), { once: true })
    player.addEventListener('error', () => reject(new Error('The video cannot be played')), {
      once: true,
    })
  })
}
