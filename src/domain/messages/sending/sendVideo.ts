import { RecentUpload } from '@/domain/media/RecentUpload'
import type { MessageList } from '../list/MessageList'
import type { MessageItem } from '../MessageItem'
import { holdFiles, showUploaded, spareFiles } from './deviceFiles'
import { deliver, isPending, ownRow, send, stage } from './outgoing'
import { uploadChatVideo } from './uploadChatVideo'

export async function sendVideo(
  list: MessageList,
  path: string,
  burnAfterRead: boolean,
): Promise<void> {
  const row = ownRow(list, { type: 'video', content: '', mediaUrl: path, burnAfterRead })
  stage(list, row)
  await send(list, row.id, (signal) => uploadVideo(list, row, signal))
}

/** Uploads and sends a video that the list shows already. */
export async function uploadVideo(
  list: MessageList,
  row: MessageItem,
  signal: AbortSignal,
): Promise<void> {
  const { id, mediaUrl: path = '', duration, thumbnail } = row
  const isPrivate = row.burnAfterRead || row.burnAfterSeconds > 0
  const recent = isPrivate ? undefined : await RecentUpload.capture(path)
  const media = await uploadChatVideo(list.parts.api, {
    path,
    requestId: crypto.randomUUID(),
    chatId: list.chatId,
    duration,
    thumbnail,
    signal,
    onCover: (cover, { width, height }) => {
      if (!isPending(list, id)) return spareFiles(list, [cover])
      list.update(id, { thumbnail: cover, mediaWidth: width, mediaHeight: height })
      holdFiles(list, [cover])
    },
    onProgress: (uploadProgress) => {
      if (isPending(list, id)) list.update(id, { uploadProgress })
    },
  })
  if (!isPending(list, id)) return
  recent?.remember(media.url)
  showUploaded(list, id, {
    mediaUrl: media.url,
    thumbnail: media.thumbnail,
    mediaSize: media.size,
    mediaWidth: media.width,
    mediaHeight: media.height,
    uploadProgress: 1,
  })
  await deliver(list, id)
}
