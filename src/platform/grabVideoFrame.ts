import { drawPicture } from './drawPicture'

/** A still of a video at a time in milliseconds, as a JPEG. Fails when the engine cannot play it. */
export async function grabVideoFrame(video: Blob, time: number, maxWidth: number): Promise<Blob> {
  const player = document.createElement('video')
  player.muted = true
  player.preload = 'auto'
  player.playsInline = true
  player.src = URL.createObjectURL(video)
  try {
    // iPhones load no frame before they are asked for a place.
    await happens(player, 'loadedmetadata')
    player.currentTime = Math.min(time / 1000, player.duration)
    await happens(player, 'seeked')
    const scale = Math.min(1, maxWidth / player.videoWidth)
    const size = {
      width: Math.round(player.videoWidth * scale),
      height: Math.round(player.videoHeight * scale),
    }
    return await drawPicture(player, size, { type: 'image/jpeg', quality: 0.75 })
  } finally {
    URL.revokeObjectURL(player.src)
    player.removeAttribute('src')
    player.load()
  }
}

function happens(player: HTMLVideoElement, event: string): Promise<void> {
  return new Promise((resolve, reject) => {
    player.addEventListener(event, () => resolve(), { once: true })
    player.addEventListener('error', () => reject(new Error('The video cannot be played')), {
      once: true,
    })
  })
}
