import { localFiles } from '@/platform/localFiles'
import type { MessageList } from '../list/MessageList'
import type { MessageItem } from '../MessageItem'
import { showUploaded } from './deviceFiles'
import { deliver, isPending, ownRow, send, stage } from './outgoing'
import { uploadTo } from './uploadTo'

export async function sendVoice(
  list: MessageList,
  path: string,
  duration: number,
  burnAfterRead: boolean,
): Promise<void> {
  const row = ownRow(list, { type: 'voice', content: '', mediaUrl: path, duration, burnAfterRead })
  stage(list, row)
  await send(list, row.id, (signal) => uploadVoice(list, row, signal))
}

/** Uploads and sends a recording that the list shows already. */
export async function uploadVoice(
  list: MessageList,
  { id, mediaUrl = '', duration = 0 }: MessageItem,
  signal: AbortSignal,
): Promise<void> {
  const recording = await localFiles.open(mediaUrl)
  if (!recording) throw new Error('The recording is gone')
  const name = `voice_${Date.now()}.m4a`
  const file = new File([await recording.blob()], name, { type: 'audio/mp4' })
  const fields = { duration: String(duration) }
  const { url, size } = await uploadTo(list, '/upload/voice', { file, signal, fields })
  if (!isPending(list, id)) return
  showUploaded(list, id, { mediaUrl: url, mediaSize: size })
  await deliver(list, id)
}
