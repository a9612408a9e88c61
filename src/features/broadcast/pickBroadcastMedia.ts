import type { BroadcastAttachment } from '@/domain/broadcast/BroadcastAttachment'
import { messageFiles } from '@/domain/storage/messageFiles'
import { readMedia } from '@/features/mediaPicker/readMedia'
import { pickFiles } from '@/platform/pickFiles'

/** Lets the user choose one photo or video; undefined when cancelled. Fails for any other file. */
export async function pickBroadcastMedia(
  kind: 'photo' | 'video',
): Promise<BroadcastAttachment | undefined> {
  const [file] = await pickFiles({ accept: kind === 'video' ? 'video/*' : 'image/*' })
  if (!file) return undefined
  const media = await readMedia(file)
  if (!media) throw new Error('Neither a photo nor a video')
  const { path } = media.file
  // It is held as soon as the broadcast begins.
  void messageFiles.spare([path])
  return { path, isVideo: media.kind === 'video', isCountdown: false }
}
