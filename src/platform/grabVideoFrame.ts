import { drawPicture } from './drawPicture'
import { happens, lookIntoVideo } from './lookIntoVideo'

/** A still of a video at a time in milliseconds, as a JPEG. Fails when the engine cannot play it. */
export function grabVideoFrame(video: Blob, time: number, maxWidth: number): Promise<Blob> {
  return lookIntoVideo(video, async (player) => {
    player.currentTime = Math.min(time / 1000, player.duration)
    await happens(player, 'seeked')
    const scale = Math.min(1, maxWidth / player.videoWidth)
    const size = {
      width: Math.round(player.videoWidth * scale),
      height: Math.round(player.videoHeight * scale),
    }
    return drawPicture(player, size, { type: 'image/jpeg', quality: 0.75 })
  })
}
