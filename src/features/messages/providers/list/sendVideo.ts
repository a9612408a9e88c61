import { RecentUpload } from '../../../../core/services/media/RecentUpload'
import { uploadChatVideo } from '../../../conversation/services/uploadChatVideo'
import type { MessageChanges, MessageItem } from '../../models/MessageItem'
import type { MessageList } from './MessageList'
import { deliver, isPending, ownRow, send, stage } from './outgoing'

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
  const show = (changes: MessageChanges) => {
    if (isPending(list, id)) list.update(id, changes)
  }
  const isPrivate = row.burnAfterRead || row.burnAfterSeconds > 0
  const recent = isPrivate ? undefined : await RecentUpload.capture(path)
  const media = await uploadChatVideo(list.parts.api, {
    path,
    requestId: crypto.randomUUID(),
    chatId: list.chatId,
    duration,
    thumbnail,
    signal,
    onCover: (cover, { width, height }) =>
      show({ thumbnail: cover, mediaWidth: width, mediaHeight: height }),
    onProgress: (uploadProgress) => show({ uploadProgress }),
  })
  recent?.remember(media.url)
  show({
    mediaUrl: media.url,
    thumbnail: media.thumbnail,
    mediaSize: media.size,
    mediaWidth: media.width,
    mediaHeight: media.height,
    uploadProgress: 1,
  })
  await deliver(list, id)
}
